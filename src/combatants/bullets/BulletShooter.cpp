#include "combatants/bullets/BulletShooter.h"

#include <algorithm>
#include <utility>

#include "battle/core/FightSeconds.h"
#include "battle/presentation/VFXController.h"
#include "battle/units/TargetManager.h"
#include "combatants/bullets/Bullet.h"
#include "combatants/bullets/DerivedLauncher.h"
#include "combatants/bullets/HitEffects.h"
#include "combatants/damage/Damager.h"
#include "combatants/units/CharacterBehaviour.h"
#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/routines/Waits.h"
#include "foundation/KZMath.h"

namespace Kazven::Ingame {

using engine::Vec3;

void BulletShooter::Awake() {
    if (!OwnerBh) OwnerBh = Owner().GetComponentInParent<CharacterBehaviour>(true);
    if (CharacterBulletPool) CharacterBulletPool->Initialize();
    ImportHashes();
}
void BulletShooter::ImportHashes() {
    auto import = [](int32_t& hash, const std::string& name) {
        if (hash == -1 && !name.empty()) hash = VFXController::StringToHash(name);
    };
    import(mFireVfxHash, FireEffectName);
    import(mHitVfxHash, HitEffectName);
    import(mExplosionVfxHash, strVfxExplosion);
}
void BulletShooter::ClearPools() {
    if (CharacterBulletPool) CharacterBulletPool->ClearPool();
    if (DerivedBulletPool) DerivedBulletPool->ClearPool();
}

// --- a burst

void BulletShooter::Search() {
    const GameManager* game = GameManager::Existing();
    if (!game || !game->RefTargetManager || !OwnerBh) return;
    auto found = game->RefTargetManager->FindBulletTarget(TargetSearchType, *OwnerBh);
    if (found && !found->empty()) mTarget = found->front();
}

engine::Task<> BulletShooter::Burst(float pace) {
    using enum ETargetSearchTime;
    auto wait = [pace](float seconds) { return FightSeconds(seconds * pace); };
    if (TargetSearchTime == AtFirst || TargetSearchTime == AtFirst_ResearchTargetDead) Search();
    co_await engine::NextFrame();
    if (BulletCreateDelay > 0) co_await wait(BulletCreateDelay);
    for (int i = 0; i < BulletCount && !(OwnerBh && OwnerBh->Dead); ++i) {
        if (CharacterBulletPool) SpawnBullet(i);
        if (BulletInterval > 0) co_await wait(BulletInterval);
    }
}

// --- one bullet

void BulletShooter::SpawnBullet(int i) {
    using enum ETargetSearchTime;
    if (TargetSearchTime == EachSpawn || TargetSearchTime == EachSpawn_ResearchTargetDead) Search();
    float degrees = Angle(static_cast<size_t>(i));
    Vec3 place = Place(static_cast<size_t>(i));
    Bullet& bullet = *CharacterBulletPool->Pop(place)->bullet;
    bullet.Force = Heading(degrees);
    bullet.LookAhead();
    SetValues(bullet, degrees);
    SetDamager(bullet);
    bullet.Show(*this, bullet.Owner());
    if (BulletResType == EBulletResType::Particle && bullet.VFXObject) ShowParticles(bullet);
    SetMovement(bullet, i);
    Finish(bullet);
    if (UseDerivedBullet) SetDerived(bullet);
    PlayHitEffect(mFireVfxHash, place, FireEffectParent());
}

Vec3 BulletShooter::Place(size_t i) const {
    if (!UseBulletRandomOffset) return Origin() + Offset(i);
    float x = engine::Random::Range(BulletOffsetRandomStart.x, BulletOffsetRandomEnd.x);
    return Origin() + Vec3(x, engine::Random::Range(BulletOffsetRandomStart.y, BulletOffsetRandomEnd.y));
}
Vec3 BulletShooter::Heading(float degrees) const {
    engine::Vec2 way = KZMath::DegreeToVector2(degrees);
    return {FacingLeft ? -way.x : way.x, way.y};
}
Vec3 BulletShooter::HalfTurn(float degrees) const {
    return KZMath::DegreeToVector2(FacingLeft ? degrees + 180 : degrees);
}

void BulletShooter::SetValues(Bullet& bullet, float degrees) const {
    bullet.OwnerBh = OwnerBh;
    bullet.Speed = BulletSpeed;
    bullet.HighestSpeed = BulletHighestSpeed;
    bullet.LowestSpeed = BulletLowestSpeed;
    bullet.Accel = BulletAccel;
    bullet.AccelDelay = BulletAccelDelay;
    bullet.ScaleUpSpeed = BulletScaleUpSpeed;
    bullet.Penetration = Penetration;
    bullet.PenetrationOffTime = PenetrationOffTime;
    bullet.MultipleHit = MultipleHit;
    bullet.MultipleHitInterval = MultipleHitInterval;
    bullet.MultipleHitSpeedRate = MultipleHitSpeedRate;
    bullet.TimeBeforeAutodestruct = BulletDestroyTime;
    bullet.BulletDestroyCount = BulletDestroyCount;
    bullet.mVFXHashHit = mHitVfxHash;
    if (IsBulletAddRotate) {
        bullet.UseAddRotate = true;
        bullet.AddRotatePerTime = BulletAddRotate;
        bullet.AddRotatePerTimeStart = degrees;
        bullet.AddRotatePerTimeLimit = degrees + BulletAddRotateLimit;
        bullet.AddRotateStartTime = BulletAddRotateStartTime;
        bullet.AddRotateFacingLeft = FacingLeft;
    }
    if (useExplosion) {
        bullet.isExplosion = true;
        bullet.ExplosionSizeRadius = ExplosionSizeRadius;
        bullet.ExplosionSizeHeight = ExplosionSizeHeight;
        bullet.ExplosionVfxHash = mExplosionVfxHash;
    }
}

void BulletShooter::SetDamager(Bullet& bullet) const {
    SetUp(*bullet.RefCapsuleCollider);
    Damager& damager = *bullet.RefDamager;
    damager.CollisionTag = CollisionTag;
    damager.CollisionShieldTag = CollisionTagShield;
    damager.damage = BulletDamage();
    damager.disableDamageAfterHit = !Penetration && !useExplosion;
    damager.OwnerBh = OwnerBh;
}

void BulletShooter::ShowParticles(Bullet& bullet) const { bullet.SetVFXFacingLeft(FacingLeft); }

// --- its way

void BulletShooter::SetMovement(Bullet& bullet, int i) const {
    if (BulletMovement == EBulletMovement::Special) return;
    bullet.RefComponentHoming = {};
    bullet.RefComponentBezier = {};
    if (BulletMovement == EBulletMovement::Bezier) {
        BulletComponentBezier& curve = bullet.RefComponentBezier;
        curve.IsActive = true;
        curve.BulletSpeed = BulletSpeed;
        curve.AccelDelay = BezierAccelDelay;
        curve.IsFacingLeft = FacingLeft;
        curve.Calculate(bullet, Points);
    }
    if (BulletMovement == EBulletMovement::Homing) {
        BulletComponentHoming& homing = bullet.RefComponentHoming;
        float later = HomingTogether ? BulletInterval * static_cast<float>(BulletCount - i) : 0;
        homing.IsActive = true;
        homing.RotateAngle = BulletRotateAngle;
        homing.UseDefaultTarget = UseDefaultHomingTarget;
        homing.Target = mTarget ? &mTarget->Owner() : nullptr;
        homing.TargetSearchType = TargetSearchType;
        homing.TargetSearchTime = TargetSearchTime;
        homing.BulletSpeed = BulletSpeed;
        homing.HomingAccel = HomingAccel;
        homing.HomingDelay = HomingDelay + later;
        homing.HomingOffTime = HomingOffTime > 0 ? HomingOffTime + later : HomingOffTime;
    }
}

// Made once for a bullet, it rides on it from then on.
void BulletShooter::SetDerived(Bullet& bullet) {
    engine::Ref<DerivedLauncher>& rider = bullet.DerivedBulletLauncherInstance;
    if (!rider || rider->Owner().OriginalName() != DerivedBulletLauncherTemplate->Name) {
        if (rider) engine::Destroy(rider->Owner());
        rider = engine::Instantiate(*DerivedBulletLauncherTemplate, &bullet.Owner())
                    .GetComponent<DerivedLauncher>();
    }
    rider->GetTransform().SetLocalPosition({});
    rider->OwnerBh = OwnerBh;
    rider->CharacterBulletPool = DerivedBulletPool;
    rider->RefSkillInfo = nullptr;
    rider->FacingLeft = FacingLeft;
    SetUpDerived(*rider);
    rider->SetFireState(true);
}

// --- burst after burst

void PacedShooter::OnDisable() { Switch(false); }
void PacedShooter::Switch(bool isOn) {
    if (isOn == FireState) return;
    FireState = isOn;
    mShootingRoutine.Stop();
    if (isOn) mShootingRoutine = StartRoutine(Shoot());
}

engine::Task<> PacedShooter::Shoot() {
    double next = engine::Time::SinceStart();
    bool isFirst = BeginsApart();
    for (;; co_await engine::NextFrame()) {
        float speed = GameManager::Instance()->GameSpeed;
        if (engine::Time::SinceStart() < next || speed == 0) continue;
        float gap = ShotSpawnGap_Random
                        ? engine::Random::Range(ShotSpawnGap_Random_Start, ShotSpawnGap_Random_End)
                        : ShotSpawnGap;
        float pace = Interval() / speed;
        if (std::exchange(isFirst, false)) {
            next += static_cast<double>(engine::Random::Range(0.0f, gap) * pace);
            continue;
        }
        next = NextShot(next, gap * pace);
        if (MayAttack()) co_await Attack(pace);
    }
}

}  // namespace Kazven::Ingame
