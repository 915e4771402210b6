#include "combatants/lasers/LaserShooter.h"

#include <algorithm>

#include "battle/core/FightSeconds.h"
#include "battle/core/GameManager.h"
#include "battle/presentation/CustomMoveAndRotate.h"
#include "battle/presentation/VFXController.h"
#include "battle/units/TargetManager.h"
#include "combatants/bullets/Bullet.h"
#include "combatants/damage/Damager.h"
#include "combatants/lasers/ILaser.h"
#include "combatants/units/CharacterBehaviour.h"
#include "engine/core/Time.h"
#include "engine/draw/LineRenderer.h"
#include "engine/objects/Scenes.h"
#include "engine/routines/Waits.h"
#include "engine/templates/Fields.h"
#include "foundation/KZMath.h"

namespace Kazven::Ingame {

namespace {

constexpr float PauseSeconds = 1;  // of a unit that cannot attack; battle time

}  // namespace

void LaserSettings::DescribeLaser(engine::Fields& f) {
    f("LaserTemplate", LaserTemplate)("FirePoint", FirePoint)("BeamEndPoint", BeamEndPoint);
    f("LaserScale", LaserScale)("LaserWidth", LaserWidth)("AlwaysOnStartVFX", AlwaysOnStartVFX);
    f("FacingLeft", FacingLeft)("TargetLayer", TargetLayer)("CollisionTag", CollisionTag);
    f("CollisionTagShield", CollisionTagShield)("Penetration", Penetration)("Homing", Homing);
    f("HomingMagnitude", HomingMagnitude)("TargetSearchType", TargetSearchType);
    f("LaserCreateDelay", LaserCreateDelay)("LaserDuration", LaserDuration)("ShotSpawnGap", ShotSpawnGap);
    f("CharacterBulletPool", CharacterBulletPool)("DamageRate", DamageRate)("BulletSpeed", BulletSpeed);
    f("PenetrationOffTime", PenetrationOffTime)("DestroyHomingLaserTime", DestroyHomingLaserTime);
    f("HitEffectName", HitEffectName);
    DescribeCollider(f);
}

void LaserShooter::Awake() {
    if (!OwnerBh) OwnerBh = Owner().GetComponentInParent<CharacterBehaviour>(true);
    if (!FirePoint) FirePoint = Owner();
    if (CharacterBulletPool) CharacterBulletPool->Initialize();
    mCustomMoveAndRotate = FirePoint->GetComponent<CustomMoveAndRotate>();
    mNextShotTime = engine::Time::SinceStart();
    MakeLaser();
    if (FacingLeft)
        FirePoint->GetTransform().SetLocalRotation(FirePoint->GetTransform().LocalRotation() + 180);
}
engine::SceneObject* LaserShooter::EndParent() const {
    return BeamEndPoint ? BeamEndPoint.get() : FirePoint.get();
}

void LaserShooter::MakeLaser() {
    mLaserObject = engine::Instantiate(*LaserTemplate, FirePoint.get());
    mLaserObject->GetTransform().SetLocalScale(LaserScale);
    if (auto* line = mLaserObject->GetComponent<engine::LineRenderer>())
        line->StartWidth = line->EndWidth = LaserWidth;
    mLaser = mLaserObject->GetComponent<ILaser>();
    mLaser->BeamEndParent = EndParent();
    mLaser->IntializeLaser();
    mLaser->TargetLayerMask = TargetLayer;
    mLaser->Penetration = Penetration;
    mLaser->Homing = Homing;
    mLaser->CollisionTag = CollisionTag;
    mLaser->AlwaysOnStartVFX = AlwaysOnStartVFX;
    if (Homing) mLaser->OnHit.Add(*this, &LaserShooter::OnHit);
}
void LaserShooter::OnDisable() {
    mNextShotTime = engine::Time::SinceStart();
    mTimer = 0;
    StopFiring();
}
void LaserShooter::ClearPool() const {
    if (CharacterBulletPool) CharacterBulletPool->ClearPool();
}

void LaserShooter::StartFiring() {
    mIsFiringLaser = true;
    mShootingRoutine.Stop();
    mLaser->Enable();
    OnBurst();
    mShootingRoutine = StartRoutine(Shoot());
}
void LaserShooter::StopFiring() {
    mIsFiringLaser = false;
    mShootingRoutine.Stop();
    mTarget = nullptr;
    if (mCustomMoveAndRotate) mCustomMoveAndRotate->SetRotateAndMove(false);
    if (mLaserObject) mLaser->Disable();
}

// --- the beam

bool LaserShooter::UpdateBeam() {
    if (Homing && !Aim()) return false;
    if (!mShootingRoutine) StartFiring();
    if (mTarget) mLaser->TargetPos = mTarget->GetTransform().Position();
    mLaser->UpdateLaser();
    return true;
}

bool LaserShooter::Aim() {
    bool hadTarget = static_cast<bool>(mTarget);
    if (!hadTarget || mTarget->Dead) {
        mTarget = !hadTarget || LooksForAnother() ? FindTarget() : nullptr;
        if (!mTarget) return StopFiring(), false;
    }
    engine::Vec3 to = mTarget->GetTransform().Position();
    if (Distance(GetTransform().Position(), to) > HomingMagnitude) {
        // A new one may still come near.
        if (hadTarget) StopFiring();
        mTarget = nullptr;
        return false;
    }
    mLaser->Target = mTarget;
    engine::Vec3 way = to - FirePoint->GetTransform().Position();
    FirePoint->GetTransform().SetRotation(KZMath::Heading(way.XY()));
    return true;
}
CharacterBehaviour* LaserShooter::FindTarget() const {
    const GameManager* game = GameManager::Existing();
    if (!game || !game->RefTargetManager) return nullptr;
    auto found = game->RefTargetManager->FindBulletTarget(TargetSearchType, *OwnerBh);
    return found && !found->empty() ? found->front() : nullptr;
}
// A unit that stands in the way is the target from now on.
void LaserShooter::OnHit(engine::SceneObject& struck) {
    if (auto* unit = struck.GetComponent<CharacterBehaviour>()) mTarget = unit;
}

// --- its hits

engine::Task<> LaserShooter::Shoot() {
    if (mCustomMoveAndRotate) mCustomMoveAndRotate->SetRotateAndMove(true);
    for (; mIsFiringLaser; co_await engine::NextFrame()) {
        float speed = GameManager::Instance()->GameSpeed;
        if (speed == 0 || engine::Time::SinceStart() < mNextShotTime) continue;
        mNextShotTime = NextShot(mNextShotTime, Interval() * ShotSpawnGap / speed);
        if (CharacterBulletPool) SpawnBullet();
        OnShot();
    }
}
void LaserShooter::SpawnBullet() {
    const engine::Transform& from = FirePoint->GetTransform();
    Bullet& bullet = *CharacterBulletPool->Pop(from.Position())->bullet;
    bullet.FlyStraight(from.Right(), BulletSpeed);
    bullet.OwnerBh = OwnerBh;
    bullet.Owner().Tag = Owner().Tag;
    bullet.Penetration = Penetration;
    bullet.PenetrationOffTime = PenetrationOffTime;
    if (!HitEffectName.empty()) bullet.mVFXHashHit = VFXController::StringToHash(HitEffectName);
    if (Homing && mTarget) {
        bullet.LaserHoming = true;
        bullet.Target = mTarget;
        if (DestroyHomingLaserTime != -1) bullet.TimeBeforeAutodestruct = DestroyHomingLaserTime;
    }
    SetUp(*bullet.RefCapsuleCollider);
    Damager& damager = *bullet.RefDamager;
    damager.CollisionTag = CollisionTag;
    damager.damage = GetHitDamage();
    damager.OwnerBh = OwnerBh;
    damager.disableDamageAfterHit = !Penetration;
    Finish(bullet);
}

// --- burst after burst

void PacedLaser::DescribePacedLaser(engine::Fields& f) {
    DescribeLaser(f);
    f("LaserShotGap", LaserShotGap)("UseFirePointObject", UseFirePointObject);
    f("FirePointObject", FirePointObject);
}
void PacedLaser::Switch(bool isOn) {
    if (isOn == FireState) return;
    FireState = isOn;
    if (isOn)
        StartFiring();
    else
        StopFiring();
}
void PacedLaser::CarryFirePoint(engine::SceneObject& carrier) const {
    const auto& carried = UseFirePointObject ? FirePointObject : FirePoint;
    if (carried) carried->SetParent(&carrier);
}
void PacedLaser::OnDisable() {
    m_fElapsedTime = 0;
    LaserShooter::OnDisable();
}

void PacedLaser::FixedUpdate() {
    float dt = GameManager::Instance()->GameSpeed * engine::Time::FixedStep();
    if (!FireState || dt == 0 || IsHeldUp(dt)) return;
    mTimer += dt;
    if (mIsFiringLaser) {
        if (!UpdateBeam() || LaserDuration == -1 || mTimer <= LaserDuration) return;
        mTimer -= LaserDuration;
        StopFiring();
    } else if (LaserShotGap == -1 || mTimer > LaserShotGap) {
        mTimer -= std::max(LaserShotGap, 0.0f);
        mIsFiringLaser = true;
    }
}

// A unit that cannot attack pauses for a whole second; then its laser waits to be charged.
bool PacedLaser::IsHeldUp(float dt) {
    if (!OwnerBh->IsMonster || !OwnerBh->isBoss) {
        if (m_stunTime > 0) {
            m_stunTime = std::max(m_stunTime - dt, 0.0f);
            return true;
        }
        if (OwnerBh->BuffStatusRate.IsCantAttack()) {
            StopFiring();
            m_stunTime = PauseSeconds;
            return true;
        }
    }
    if (LaserCreateDelay == -1) return false;
    m_fElapsedTime += dt;
    return m_fElapsedTime < LaserCreateDelay;
}

}  // namespace Kazven::Ingame
