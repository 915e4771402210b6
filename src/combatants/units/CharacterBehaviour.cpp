#include "combatants/units/CharacterBehaviour.h"

#include <limits>

#include "battle/core/GameManager.h"
#include "battle/presentation/CharacterStatusUIController.h"
#include "battle/presentation/VFXController.h"
#include "combatants/bullets/Launchers.h"
#include "combatants/damage/Damageable.h"
#include "combatants/skills/BuffManager.h"
#include "combatants/skills/SkillController.h"
#include "combatants/units/IStatusBar.h"
#include "engine/data/Format.h"
#include "engine/routines/Waits.h"
#include "engine/skeleton/Skeleton.h"
#include "engine/templates/Fields.h"
#include "engine/world/Body.h"
#include "engine/world/Collider.h"
#include "foundation/SkeletonCustomExtension.h"
#include "stats/skills/SkillInfo.h"

namespace Kazven::Ingame {

namespace {

constexpr engine::Color FlashWhite{1, 1, 1, 1}, FlashRed{0.8f, 0, 0, 1};
constexpr float FlashPhase = 0.3f;
constexpr double FlashStep = 0.03;  // seconds of each colour
constexpr double BossRest = 0.3;    // seconds; everybody hits a boss, who would flicker

// What a unit does besides standing or moving lies over that, so that neither cuts off the other.
constexpr size_t AttackTrack = 1, HitTrack = 2;

}  // namespace

void CharacterBehaviour::Describe(engine::Fields& f) {
    f("Speed", Speed)("VFXSkill", VFXSkill)("VFXSkillCast", VFXSkillCast);
    f("RefSkeleton", RefSkeleton)("RefCollider", RefCollider)("RefRigidBody", RefRigidBody);
    f("RefSkillController", RefSkillController)("RefDamageable", RefDamageable);
    f("RefStatusUIPosition", RefStatusUIPosition);
}

void CharacterBehaviour::Awake() {
    for (ILauncher* launcher : Owner().GetComponentsInChildren<ILauncher>()) {
        launcher->FireCb = [this] { OnFire(); };
        LauncherArray.emplace_back(launcher);
    }
    for (ISkillLauncher* launcher : Owner().GetComponentsInChildren<ISkillLauncher>())
        SkillLauncherArray.emplace_back(launcher);
    // It moves at the pace of the battle.
    if (RefSkeleton) RefSkeleton->OwnUpdate = false;
}

void CharacterBehaviour::OnDisable() { StopMove(); }

// --- stats

float CharacterBehaviour::Atk() const { return CharData->Stat.Atk * BuffStatusRate.AtkRate; }
float CharacterBehaviour::Def() const { return CharData->Stat.Def * BuffStatusRate.DefRate; }
float CharacterBehaviour::Hp() const { return CharData->Stat.Hp * BuffStatusRate.HpRate; }
float CharacterBehaviour::Recovery() const { return CharData->Stat.Recovery * BuffStatusRate.RecoveryRate; }
float CharacterBehaviour::Aspd() const { return BuffStatusRate.AspdRate; }
float CharacterBehaviour::Cri() const { return CharData->Stat.Cri + BuffStatusRate.CriAddRate; }
float CharacterBehaviour::CriDmg() const { return CharData->Stat.CriDmg + BuffStatusRate.CriDmgAddRate; }
float CharacterBehaviour::HpRate() const { return Hp() == 0 ? 0 : RefDamageable->CurrentHp / Hp(); }
ECharType CharacterBehaviour::CharType() const { return CharData->CType; }
EAttr CharacterBehaviour::Attr() const { return CharData->Attr(); }
ERace CharacterBehaviour::Race() const { return CharData->Race(); }
std::string CharacterBehaviour::Name() const { return CharData->Name(); }
int CharacterBehaviour::Lv() const { return CharData->Lv; }
bool CharacterBehaviour::IsEmptyBuff() const { return BuffManager::Instance()->GetIsEmptyBuff(*this); }
bool CharacterBehaviour::HaveBuffType(EBuffEffectType type) const {
    return BuffManager::Instance()->HaveBuff(*this, type);
}
std::string CharacterBehaviour::PrintStatus() const {
    const Data::Status& stat = CharData->Stat;
    return engine::Format("Lv.{0}\nRank.{1}\n/\n{2:F2}/{3:F2}/{4:F2}", CharData->Lv,
                          engine::EnumName(CharData->Rank), stat.Atk, stat.Def, stat.Hp);
}

// --- life

void CharacterBehaviour::BeginAfresh() {
    BuffStatusRate.Initialize();
    StopMove();
    HasForceMoving = false;
    EndFlash();
    RefDamageable->DamagedCnt = RefDamageable->AttackCnt = 0;
}

void CharacterBehaviour::ApplyData() { RefDamageable->SetCharData(); }

void CharacterBehaviour::InitStatusUI() {
    GiveBackStatusUI();
    auto* bars = CharacterStatusUIController::Existing();
    CharStatUI = bars ? bars->Assign(*this) : nullptr;
    if (CharStatUI) CharStatUI->InitializeHpBar(RefDamageable->CurrentHp);
}
void CharacterBehaviour::GiveBackStatusUI() {
    if (CharStatUI) CharStatUI->ReturnToPool();
    CharStatUI = nullptr;
}

void CharacterBehaviour::OnHit(float /*damage*/, Damageable& damageable) {
    if (damageable.CurrentHp <= 0 || !RefSkeleton) return;
    RefSkeleton->Play("Hit", false, HitTrack);
    if (!_flash) _flash = StartRoutine(Flash());
}
engine::Task<> CharacterBehaviour::Flash() {
    RefSkeleton->FillPhase = FlashPhase;
    RefSkeleton->FillColor = FlashWhite;
    co_await engine::Seconds(FlashStep);
    RefSkeleton->FillColor = FlashRed;
    co_await engine::Seconds(FlashStep);
    RefSkeleton->FillPhase = 0;
    if (isBoss) co_await engine::Seconds(BossRest);
}
void CharacterBehaviour::EndFlash() {
    _flash.Stop();
    if (RefSkeleton) RefSkeleton->FillPhase = 0;
}

void CharacterBehaviour::OnDie(Damageable&) {
    GiveBackStatusUI();
    BuffManager::Instance()->OnDie(*this);
    StopMove();
}
void CharacterBehaviour::Die() { OnDie(*RefDamageable); }
void CharacterBehaviour::ForceDie() {
    bCheckBehaviour = false;
    Die();
    bCheckBehaviour = true;
}

// --- what the game manager steps

void CharacterBehaviour::Act() {
    BuffManager::Instance()->ActBuff(*this);
    RefDamageable->GainHealth(Recovery(), false, false);
}
void CharacterBehaviour::TryUseSkill(float dt) { RefSkillController->OnAct(dt); }
void CharacterBehaviour::SetFiring(bool isFire) {
    IsFiring = isFire;
    for (const auto& launcher : LauncherArray)
        if (launcher) launcher->SetFireState(isFire);
}
void CharacterBehaviour::OnStartWave() { RefSkillController->Invoke(EBuffCondition::start_wave); }
void CharacterBehaviour::OnStartStage() { RefSkillController->Invoke(EBuffCondition::start_stage); }

// --- attacks and skills

void CharacterBehaviour::OnFire() {
    int& shots = RefDamageable->AttackCnt;
    ++shots;
    RefSkillController->Invoke(EBuffCondition::fire_5);
    if (shots == std::numeric_limits<int>::max()) shots = 0;
}
void CharacterBehaviour::ShowAttack(float lead) {
    if (RefSkeleton && RefSkeleton->Play("Attack", false, AttackTrack))
        RefSkeleton->SetTime(lead, AttackTrack);
}

void CharacterBehaviour::StartSkill() { RefSkillController->InitSkill(CharData->SkBucket); }
void CharacterBehaviour::HashingSkillVFX() {
    mVFXSkillCastHash = VFXController::StringToHash(VFXSkillCast);
    VFXSkillHash = VFXController::StringToHash(VFXSkill);
}
void CharacterBehaviour::CastSkill(const Data::SkillInfo& skillInfo) {
    VFXController* effects = VFXController::Existing();
    if (!effects) return;
    engine::Vec3 place = GetTransform().Position();
    effects->Trigger(mVFXSkillCastHash, place, 0, false, &Owner());
    if (skillInfo.vfx.empty()) return;
    if (skillInfo.vfxOverrideOwner)
        effects->Trigger(skillInfo.vfxHash, place, skillInfo.vfxDelay, false, &Owner());
    else
        effects->Trigger(skillInfo.vfxHash, skillInfo.vfxWorldPos, skillInfo.vfxDelay);
}
void CharacterBehaviour::HandToSkillLaunchers(const std::shared_ptr<Data::CharacterSkill>& skillInfo) {
    for (const auto& launcher : SkillLauncherArray) {
        if (!launcher) continue;
        launcher->SetOwner(*this);
        launcher->RefSkillInfo = skillInfo;
    }
}
void CharacterBehaviour::FireSkillBullet(const std::shared_ptr<Data::CharacterSkill>& skillInfo) {
    HandToSkillLaunchers(skillInfo);
    ChangeState(engine::EnumName(EDragonState::Skill));
}

void CharacterBehaviour::RefreshBuffIcon(const std::shared_ptr<_Buff>& buff) {
    if (CharStatUI) CharStatUI->RefreshBuffIcon(buff);
}
void CharacterBehaviour::RemoveBuffIcon(const std::shared_ptr<_Buff>& buff) {
    if (CharStatUI) CharStatUI->RemoveBuffIcon(buff);
}

// --- movement

void CharacterBehaviour::Move(engine::Vec3 destination, float speed, std::function<void()> onComplete) {
    StopMove();
    IsMoving = true;
    float pace = GameManager::Instance()->GameSpeed;
    _move = engine::Tween::MoveTo(Owner(), destination)
                .AtSpeed(pace == 0 ? speed : speed * pace)
                .Ease(engine::Ease::Linear)
                .OnComplete([this, onComplete = std::move(onComplete)] {
                    IsMoving = IsBlackHoleMoving = false;
                    if (onComplete) onComplete();
                });
}
void CharacterBehaviour::SetMove(engine::Vec3 destination, std::function<void()> onComplete) {
    if (!Dead) Move(destination, Speed, std::move(onComplete));
}
void CharacterBehaviour::SetBlackHoleMove(engine::Vec3 destination, float speed,
                                          std::function<void()> onComplete) {
    if (Dead) return;
    Move(destination, speed, std::move(onComplete));
    IsBlackHoleMoving = HasForceMoving = true;
}
void CharacterBehaviour::StopBlackHoleMove() {
    if (IsBlackHoleMoving) StopMove();
}
void CharacterBehaviour::StopMove() {
    _move.Stop();
    IsMoving = IsBlackHoleMoving = false;
}

void CharacterBehaviour::InitPhysics() {
    if (RefRigidBody) RefRigidBody->Stop();
}
void CharacterBehaviour::OnCollisionEnter(engine::Collider& other) {
    if (other.GetComponent<CharacterBehaviour>()) touched_.emplace_back(other);
    IsColliding = !touched_.empty();
}
void CharacterBehaviour::OnCollisionExit(engine::Collider& other) {
    std::erase_if(touched_, [&other](const auto& unit) { return !unit || unit == &other; });
    IsColliding = !touched_.empty();
}

void CharacterBehaviour::ChangeAni(const std::string& aniName, bool loop) {
    SkeletonCustomExtension::SetAnimationChecked(RefSkeleton.get(), aniName, loop);
}
void CharacterBehaviour::ClearBulletPool() {
    for (const auto& launcher : LauncherArray)
        if (launcher) launcher->ClearBulletPool();
    for (const auto& launcher : SkillLauncherArray)
        if (launcher) launcher->ClearPool();
}

}  // namespace Kazven::Ingame
