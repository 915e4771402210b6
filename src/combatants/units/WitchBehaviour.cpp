#include "combatants/units/WitchBehaviour.h"

#include "battle/core/GameManager.h"
#include "combatants/bullets/Launchers.h"
#include "combatants/damage/Damageable.h"
#include "combatants/skills/SkillController.h"
#include "data/framework/ResHelper.h"
#include "engine/skeleton/Skeleton.h"
#include "engine/templates/Fields.h"
#include "engine/world/Collider.h"
#include "foundation/Const.h"
#include "stats/witch/Witch.h"

namespace Kazven::Ingame {

ENGINE_COMPONENT(WitchBehaviour);

namespace {

class WitchStateEntry final : public PartyState<WitchBehaviour> {
    using PartyState::PartyState;
    void OnEnterState() override {
        CharBh.ChangeAni("Idle", true);
        CharBh.StartSkill();
        CharBh.SetFiring(false);
    }
};
class WitchStateAttack final : public PartyState<WitchBehaviour> {
    using PartyState::PartyState;
    void OnEnterState() override {
        CharBh.ChangeAni("Idle", true);
        CharBh.SetFiring(true);
    }
};
class WitchStateWait final : public PartyState<WitchBehaviour> {
    using PartyState::PartyState;
    void OnEnterState() override {
        CharBh.ChangeAni("Move", true);
        CharBh.SetFiring(false);
    }
};
class WitchStateSkill final : public PartyState<WitchBehaviour> {
    using PartyState::PartyState;
    void OnEnterState() override { CharBh.BeginSkill(); }
};
class WitchStateDie final : public PartyState<WitchBehaviour> {
    using PartyState::PartyState;
    void OnEnterState() override {
        CharBh.RefSkeleton->Stop();  // a skill that she casts would lie over her fall
        CharBh.ChangeAni("Die", false);
        CharBh.SetFiring(false);
    }
};

}  // namespace

void WitchBehaviour::Describe(engine::Fields& f) {
    CharacterBehaviour::Describe(f);
    f("WitchBulletLauncher", WitchBulletLauncher);
}

void WitchBehaviour::InitState() {
    AddState("Entry", std::make_unique<WitchStateEntry>(*this));
    AddState("Attack", std::make_unique<WitchStateAttack>(*this));
    AddState("Wait", std::make_unique<WitchStateWait>(*this));
    AddState("Skill", std::make_unique<WitchStateSkill>(*this));
    AddState("Die", std::make_unique<WitchStateDie>(*this));
}

std::shared_ptr<Data::Witch> WitchBehaviour::WitchData() const {
    return std::dynamic_pointer_cast<Data::Witch>(CharData);
}
float WitchBehaviour::Barrier() const { return Hp() * WitchData()->BarrierRate; }

void WitchBehaviour::InitData(const std::shared_ptr<Data::Character>& data) {
    if (CharData) return;
    CharData = data;
    RefDamageable->isImmortal = false;
    BeginAfresh();
    OnField = this;
    ApplyData();
    if (!WitchBulletLauncher) return;
    WitchBulletLauncher->SetOwner(*this);
    WitchBulletLauncher->BulletAttr = Attr();
}

engine::Task<bool> WitchBehaviour::InitSkeleton() {
    if (!CharData) co_return false;
    engine::Ref<WitchBehaviour> self = this;
    engine::SkeletonAsset data = co_await Data::ResHelper::GetCharacterSkeletonAsync(CharData->Code());
    if (!self || !ShowSkeleton(data, WitchData()->Skin_Key())) co_return false;
    LoadWitchWeapon();
    co_return true;
}
void WitchBehaviour::LoadWitchSkinCostume() {
    if (RefSkeleton && CharData) RefSkeleton->SetSkin(WitchData()->Skin_Key());
}
void WitchBehaviour::LoadWitchWeapon() {
    if (!RefSkeleton || !CharData) return;
    const Data::Witch& witch = *WitchData();
    RefSkeleton->SwapPicture(Const::WITCH_SLOT_STAFF, witch.Skin_Staff_Key());
    RefSkeleton->SwapPicture(Const::WITCH_SLOT_BOOK, witch.Skin_Book_Key());
    RefSkeleton->SwapPicture(Const::WITCH_SLOT_BOOK_PAGE, witch.Skin_Book_Page_Key());
}

void WitchBehaviour::SetFiring(bool isFire) {
    CharacterBehaviour::SetFiring(isFire);
    if (WitchBulletLauncher) WitchBulletLauncher->SetFireState(isFire);
}
void WitchBehaviour::ClearWitchBulletPool() {
    if (WitchBulletLauncher) WitchBulletLauncher->ClearBulletPool();
}

void WitchBehaviour::OnDie(Damageable& damageable) {
    CharacterBehaviour::OnDie(damageable);
    Dead = true;
    RefCollider->SetEnabled(false);
    GameManager::Instance()->CheckDragonDead(true);
    ChangeState(EDragonState::Die);
}
void WitchBehaviour::Revive() {
    ChangeState(EDragonState::Entry);
    Dead = false;
    RefCollider->SetEnabled(true);
    RefDamageable->SetHealthMax();
    RefSkillController->SetMaxActiveSkillCool();
    InitStatusUI();
}
void WitchBehaviour::ReviveBarrier() { RefDamageable->SetBarrierMax(); }

}  // namespace Kazven::Ingame
