#include "combatants/units/PetBehaviour.h"

#include "battle/core/GameManager.h"
#include "battle/hud/FightScreen.h"
#include "combatants/damage/Damageable.h"
#include "combatants/skills/SkillController.h"
#include "data/framework/ResHelper.h"
#include "engine/skeleton/Skeleton.h"
#include "engine/templates/Fields.h"
#include "engine/world/Collider.h"
#include "stats/pets/Pet.h"

namespace Kazven::Ingame {

ENGINE_COMPONENT(PetBehaviour);

namespace {

constexpr float FadedAlpha = 0.5f, FadedPace = 0.5f;  // of the dead

class CharacterStateEntry final : public PartyState<PetBehaviour> {
    using PartyState::PartyState;
    void OnEnterState() override {
        CharBh.SetFiring(false);
        CharBh.ChangeAni("Idle", true);
        CharBh.StartSkill();
    }
};
class CharacterStateAttack final : public PartyState<PetBehaviour> {
    using PartyState::PartyState;
    void OnEnterState() override {
        CharBh.RefundSkill();
        CharBh.SetFiring(true);
        CharBh.ChangeAni("Idle", true);
    }
};
class CharacterStateWait final : public PartyState<PetBehaviour> {
    using PartyState::PartyState;
    void OnEnterState() override {
        CharBh.RefundSkill();
        CharBh.SetFiring(false);
        CharBh.ChangeAni("Idle", true);
    }
};
class CharacterStateRun final : public PartyState<PetBehaviour> {
    using PartyState::PartyState;
    void OnEnterState() override {
        CharBh.RefundSkill();
        CharBh.SetFiring(false);
        CharBh.ChangeAni("run", true);
    }
};
class CharacterStateSkill final : public PartyState<PetBehaviour> {
    using PartyState::PartyState;
    void OnEnterState() override { CharBh.BeginSkill(); }
};

}  // namespace

void PetBehaviour::InitState() {
    AddState("Entry", std::make_unique<CharacterStateEntry>(*this));
    AddState("Attack", std::make_unique<CharacterStateAttack>(*this));
    AddState("Wait", std::make_unique<CharacterStateWait>(*this));
    AddState("Run", std::make_unique<CharacterStateRun>(*this));
    AddState("Skill", std::make_unique<CharacterStateSkill>(*this));
}

std::shared_ptr<Data::Pet> PetBehaviour::Pet_Data() const {
    return std::dynamic_pointer_cast<Data::Pet>(CharData);
}
float PetBehaviour::Aspd() const {
    return BuffStatusRate.AspdRate -
           Pet_Data()->GrowthPartsValueArray[static_cast<size_t>(EGrowthBuffType::Attack_Speed)];
}

void PetBehaviour::InitData(const std::shared_ptr<Data::Character>& data) {
    if (CharData) return;
    CharData = data;
    BeginAfresh();
    ApplyData();
}

engine::Task<bool> PetBehaviour::InitSkeleton() {
    if (!CharData) co_return false;
    engine::Ref<PetBehaviour> self = this;
    engine::SkeletonAsset data = co_await Data::ResHelper::GetDragonSkeletonAsync(CharData->Code());
    co_return self&& ShowSkeleton(data);
}

void PetBehaviour::CastSkill(const Data::SkillInfo& skillInfo) {
    CharacterBehaviour::CastSkill(skillInfo);
    if (const auto& screen = GameManager::Instance()->RefUIGame) screen->ShowSkill(Pet_Data());
}

void PetBehaviour::OnDie(Damageable& damageable) {
    CharacterBehaviour::OnDie(damageable);
    Dead = true;
    RefCollider->SetEnabled(false);
    damageable.Invulnerable = true;
    RefSkeleton->Color.a = FadedAlpha;
    RefSkeleton->TimeScale = FadedPace;
    ChangeState(EDragonState::Wait);
    GameManager::Instance()->CheckDragonDead(false);
}

void PetBehaviour::Revive() {
    Dead = false;
    RefCollider->SetEnabled(true);
    Owner().SetActive(true);
    RefDamageable->SetHealthMax();
    RefDamageable->Invulnerable = false;
    RefSkillController->SetMaxActiveSkillCool();
    InitStatusUI();
    RefSkeleton->Color.a = 1;
    RefSkeleton->TimeScale = 1;
    ChangeState(EDragonState::Entry);
}

}  // namespace Kazven::Ingame
