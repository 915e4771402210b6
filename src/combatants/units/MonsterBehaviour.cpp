#include "combatants/units/MonsterBehaviour.h"

#include "battle/core/GameManager.h"
#include "battle/hud/FightScreen.h"
#include "battle/presentation/CameraShaker.h"
#include "battle/presentation/VFXController.h"
#include "combatants/bullets/BulletPool.h"
#include "combatants/bullets/Launchers.h"
#include "combatants/damage/Damageable.h"
#include "combatants/skills/BuffManager.h"
#include "combatants/skills/SkillController.h"
#include "combatants/units/AttackPatternPlayer.h"
#include "data/goals/BehaviourTracker.h"
#include "data/stages/StagesData.h"
#include "engine/core/Random.h"
#include "engine/routines/Waits.h"
#include "engine/skeleton/Skeleton.h"
#include "engine/templates/Fields.h"
#include "engine/world/Collider.h"
#include "foundation/SkeletonCustomExtension.h"
#include "stats/monsters/MonsterInfo.h"

namespace Kazven::Ingame {

ENGINE_COMPONENT(MonsterBehaviour);

namespace {

constexpr float FirstShotEarliest = 0.8f, FirstShotLatest = 2.5f;  // battle seconds after arriving

}  // namespace

void MonsterBehaviour::Describe(engine::Fields& f) {
    CharacterBehaviour::Describe(f);
    f("Boss", Boss)("RefPatternPlayer", RefPatternPlayer)("RefVFXDying", RefVFXDying);
    f.Operation("OnLanded", &MonsterBehaviour::OnLanded);
}

std::shared_ptr<Data::Monster> MonsterBehaviour::MonsterData() const {
    return std::dynamic_pointer_cast<Data::Monster>(CharData);
}
int MonsterBehaviour::ShowLv() const { return MonsterData()->ShowLv; }
float MonsterBehaviour::ColliderHeight() const {
    auto* capsule = dynamic_cast<engine::CapsuleCollider*>(RefCollider.get());
    return capsule ? capsule->Height : 0;
}

// --- a spawn

void MonsterBehaviour::InitData(const Data::MonsterInfo& monsterInfo) {
    InitData(std::make_shared<Data::Monster>(monsterInfo, *Data::StagesData::Instance()->CurrStageInfo));
}
void MonsterBehaviour::InitData(const std::shared_ptr<Data::Character>& data) {
    Dead = false;
    isBoss = Boss;
    IsMonster = true;
    RefCollider->SetEnabled(true);
    RefDamageable->isImmortal = false;
    CharData = data;
    BeginAfresh();
    ApplyData();
}
void MonsterBehaviour::PrepareSkill() { MonsterData()->PrepareSkill(); }

bool MonsterBehaviour::InitSkeleton(const engine::SkeletonAsset& data, bool useSkin) {
    if (!CharData || !data) return false;
    RefSkeleton->OwnUpdate = false;
    RefSkeleton->Data = data;
    RefSkeleton->InitialSkin = useSkin ? CharData->AttrStr() : "";
    RefSkeleton->Initialize();
    ChangeAni("Idle", true);
    if (!Boss) RefSkeleton->OnEvent.Add(*this, &MonsterBehaviour::OnSkeletonEvent);
    return true;
}

void MonsterBehaviour::SetBulletPool(BulletPool* pool) {
    for (const auto& launcher : LauncherArray)
        if (launcher) launcher->SetLauncherBulletPool(pool);
}

void MonsterBehaviour::OnLanded() {
    RefSkeleton->SetToSetupPose();  // its shadow is back
    Utils::CameraShaker::Shake(0.3f, 0.25f);
}

// --- attacks

void MonsterBehaviour::BeginFiring() {
    IsFiring = true;
    float pace = GameManager::Instance()->GameSpeed;
    float seconds = engine::Random::Range(FirstShotEarliest, FirstShotLatest);
    _firstShot = StartRoutine(FireLater(pace > 0 ? seconds / pace : seconds));
}
engine::Task<> MonsterBehaviour::FireLater(float seconds) {
    co_await engine::Seconds(static_cast<double>(seconds));
    SetFiring(true);
}
void MonsterBehaviour::SetFiring(bool isFire) {
    _firstShot.Stop();
    CharacterBehaviour::SetFiring(isFire);
}
void MonsterBehaviour::AttackAnimation() {
    if (!Boss) ShowAttack();
}
void MonsterBehaviour::OnSkeletonEvent(const engine::SkeletonEvent& event) {
    if (!Dead && event.Name == "Fire") mFireCb();
}
void MonsterBehaviour::TryUseSkill(float dt) {
    if (!isBoss) CharacterBehaviour::TryUseSkill(dt);
}
void MonsterBehaviour::FireSkillBullet(const std::shared_ptr<Data::CharacterSkill>& skillInfo) {
    HandToSkillLaunchers(skillInfo);
    for (const auto& launcher : SkillLauncherArray)
        if (launcher) launcher->StartFire();
}

void MonsterBehaviour::RefreshBuffIcon(const std::shared_ptr<_Buff>& buff) {
    CharacterBehaviour::RefreshBuffIcon(buff);
    if (!isBoss) return;
    if (const auto& screen = GameManager::Instance()->RefUIGame) screen->RefreshBossBuff(buff);
}
void MonsterBehaviour::RemoveBuffIcon(const std::shared_ptr<_Buff>& buff) {
    CharacterBehaviour::RemoveBuffIcon(buff);
    if (!isBoss) return;
    if (const auto& screen = GameManager::Instance()->RefUIGame) screen->RemoveBossBuff(buff);
}

// --- death

void MonsterBehaviour::OnDie(Damageable& damageable) {
    CharacterBehaviour::OnDie(damageable);
    Dead = true;
    RefCollider->SetEnabled(false);
    bool isCounted = bCheckBehaviour;
    DyingCB(*this);
    if (isCounted && damageable.CurrentHp <= 0) OnDieEvent(*this);
    RefSkillController->RemoveSkillAll();
    BuffManager::Instance()->RemoveBuffAll(*this);
    SetFiring(false);
    StartRoutine(Boss ? BossDying(isCounted) : Dying(isCounted));
    if (isCounted) CountDeath();
}
void MonsterBehaviour::CountDeath() const {
    if (isBoss) {
        BehaviourTracker::Append(EBehaviour::slain_boss, 1, 0);
        BehaviourTracker::Append(EBehaviour::slain_boss_id, 1, CharData->Id);
    }
    BehaviourTracker::Append(EBehaviour::slain_monster, 1, 0);
    BehaviourTracker::Append(EBehaviour::slain_monster_id, 1, CharData->Id);
    Utils::CameraShaker::Shake(0.2f, 0.1f);
}

// The battle steps the skeletons of its living units only. A unit that is taken off the field leaves quietly:
// light, coins and sound belong to a victory.
engine::Task<> MonsterBehaviour::Dying(bool isCounted) {
    if (VFXController* effects = VFXController::Existing(); effects && isCounted)
        effects->Trigger("GenericDeath", GetTransform().Position());
    RefSkeleton->Stop();
    RefSkeleton->OwnUpdate = true;
    ChangeAni("Die", false);
    co_await engine::Seconds(
        static_cast<double>(SkeletonCustomExtension::GetAnimationDuration(RefSkeleton.get(), "Die")));
    ReturnToPool();
}
engine::Task<> MonsterBehaviour::BossDying(bool isCounted) {
    if (RefPatternPlayer) {
        RefPatternPlayer->StopPattern();
        RefPatternPlayer->BulletClear();
    }
    RefSkeleton->Stop();
    RefSkeleton->OwnUpdate = true;
    RefSkeleton->Play("Dying", false);  // outlasts the light; whoever dies in the air has no shadow yet
    if (RefVFXDying && isCounted) {
        RefVFXDying->Owner().SetActive(true);
        SkeletonCustomExtension::SetAnimationChecked(RefVFXDying.get(), "dying_boss", false);
    }
    co_await engine::Seconds(
        static_cast<double>(SkeletonCustomExtension::GetAnimationDuration(RefSkeleton.get(), "Dying")));
    ReturnToPool();
}
void MonsterBehaviour::ReturnToPool() {
    if (auto entry = PoolObject.lock()) entry->ReturnToPool();
}
// The next boss must not come with the light and sound of this one's fall, even if this one is taken away meanwhile.
void MonsterBehaviour::OnDisable() {
    CharacterBehaviour::OnDisable();
    if (RefVFXDying) RefVFXDying->Owner().SetActive(false);
}

}  // namespace Kazven::Ingame
