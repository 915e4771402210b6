#include "combatants/bullets/Bullet.h"

#include <algorithm>

#include "battle/presentation/CameraShaker.h"
#include "combatants/bullets/BulletPool.h"
#include "combatants/bullets/DerivedLauncher.h"
#include "combatants/bullets/HitEffects.h"
#include "combatants/damage/Damager.h"
#include "combatants/units/CharacterBehaviour.h"
#include "engine/data/Texts.h"
#include "engine/draw/Camera.h"
#include "engine/routines/Waits.h"
#include "foundation/IngameUtil.h"
#include "foundation/KZMath.h"

namespace Kazven::Ingame {

ENGINE_COMPONENT(Bullet);

namespace {

constexpr double ExplosionSeconds = 0.1;
constexpr float TailSeconds = 3;
constexpr float ShakeSeconds = 0.1f;

struct Shake {
    float ofSkill, ofShot;  // world units
};
constexpr Shake HitShake{0.14f, 0.06f}, ExplosionShake{0.17f, 0.12f};

// Only the party's hits are felt.
void ShakeCamera(const Bullet& bullet, Shake shake) {
    if (!bullet.OwnerBh || bullet.OwnerBh->IsMonster) return;
    Utils::CameraShaker::Shake(bullet.RefDamager->RefSkillInfo ? shake.ofSkill : shake.ofShot, ShakeSeconds);
}

bool IsTail(const engine::SceneObject& part) {
    std::string name = part.Name;
    std::ranges::transform(name, name.begin(), [](unsigned char letter) { return std::tolower(letter); });
    return name.find("_delay") != std::string::npos;
}

}  // namespace

void Bullet::Describe(engine::Fields& f) {
    f("DestroyWhenOutOfView", DestroyWhenOutOfView)("RefCapsuleCollider", RefCapsuleCollider);
    f("RefSpriteRenderer", RefSpriteRenderer)("RefDamager", RefDamager);
}
void Bullet::Awake() {
    if (!RefCapsuleCollider) RefCapsuleCollider = GetComponent<engine::CapsuleCollider>();
    if (!RefSpriteRenderer) RefSpriteRenderer = Owner().GetComponentInChildren<engine::SpriteRenderer>(true);
    if (!RefDamager) RefDamager = GetComponent<Damager>();
    template_ = *this;
    tag_ = Owner().Tag;
    colliderRadius_ = RefCapsuleCollider->Radius;
    colliderHeight_ = RefCapsuleCollider->Height;
    colliderCenter_ = RefCapsuleCollider->Center;
    colliderAxis_ = RefCapsuleCollider->Axis;
}

// Nothing of an earlier flight is left, whoever launched it.
void Bullet::OnEnable() {
    static_cast<BulletValues&>(*this) = template_;
    Owner().Tag = tag_;
    GetTransform().SetLocalScale({1, 1, 1});
    GetTransform().SetLocalRotation(0);
    mTimer = mNextMultipleHitTime = 0;
    mCollisionCount = 0;
    isDestroy = bReturnUpdate = false;
    BlackHoleBhHash.clear();
    RefCapsuleCollider->Radius = colliderRadius_;
    RefCapsuleCollider->Height = colliderHeight_;
    RefCapsuleCollider->Center = colliderCenter_;
    RefCapsuleCollider->Axis = colliderAxis_;
    RefCapsuleCollider->SetEnabled(true);
    Hide();
    for (const auto& part : ParticleSystemRenderers)
        if (part) part->SetEnabled(true);
}

// --- flight

void Bullet::UpdateBullet(float dt) {
    if (!IsActive()) return;
    mTimer += dt;
    if (isDestroy) {
        if (mTimer >= TailSeconds) GoHome();
        return;
    }
    if (bReturnUpdate) return;
    if (IsOver()) return ReturnToPool();
    UpdatePenetration();
    // Whatever stands still doesn't turn either.
    if (dt <= 0) return;
    if (ScaleUpSpeed != 0)
        GetTransform().SetLocalScale(GetTransform().LocalScale() * (1 + ScaleUpSpeed / 1000));
    Fly(dt);
}

// Only what the player sees can be hit.
bool Bullet::IsOver() const {
    if (const engine::Camera* camera = IngameUtil::sMainCamera.get()) {
        engine::Vec2 place = GetTransform().Position().XY();
        RefCapsuleCollider->SetEnabled(camera->Sees(place));
        if (DestroyWhenOutOfView && !camera->Sees(place, 1)) return true;
    }
    return (TimeBeforeAutodestruct > 0 && mTimer > TimeBeforeAutodestruct) ||
           (BulletDestroyCount > 0 && mCollisionCount >= BulletDestroyCount);
}

void Bullet::TellTouchesAnew() {
    RefCapsuleCollider->SetEnabled(false);
    RefCapsuleCollider->SetEnabled(true);
}
void Bullet::UpdatePenetration() {
    if (!Penetration) return;
    if (PenetrationOffTime != -1 && mTimer > PenetrationOffTime) Penetration = false;
    if (!MultipleHit || mTimer - mNextMultipleHitTime <= MultipleHitInterval) return;
    mNextMultipleHitTime = mTimer + MultipleHitInterval;
    if (RefCapsuleCollider->Enabled()) TellTouchesAnew();
}

void Bullet::Fly(float dt) {
    if (RefComponentBezier.IsActive) return RefComponentBezier.UpdateBullet(*this, mTimer, dt);
    if (RefComponentHoming.IsActive && RefComponentHoming.UpdateBullet(*this, mTimer, dt)) return;
    engine::Transform& place = GetTransform();
    if (LaserHoming && Target) return place.SetPosition(Target->GetTransform().Position());
    if (UseAddRotate && mTimer >= AddRotateStartTime) {
        float& angle = AddRotatePerTimeStart;
        angle += AddRotatePerTime * dt;
        if (AddRotatePerTime > 0) angle = std::min(angle, AddRotatePerTimeLimit);
        if (AddRotatePerTime < 0) angle = std::max(angle, AddRotatePerTimeLimit);
        Force = KZMath::DegreeToVector2(angle);
        if (AddRotateFacingLeft) Force.x = -Force.x;
        LookAhead();
    }
    place.SetPosition(place.Position() + Force * (SpeedNow() * dt));
}
float Bullet::SpeedNow() const {
    if (Accel == 0 || mTimer <= AccelDelay) return Speed;
    float speed = Speed + Accel * (mTimer - AccelDelay);
    if (HighestSpeed > 0) speed = std::min(speed, HighestSpeed);
    if (LowestSpeed > 0) speed = std::max(speed, LowestSpeed);
    return speed;
}

void Bullet::FlyStraight(engine::Vec3 direction, float speed) {
    RefComponentHoming = {};
    RefComponentBezier = {};
    Force = direction;
    Speed = speed;
    LookAhead();
}
void Bullet::LookAhead(engine::Vec3 direction) {
    bool isSomewhere = direction.Length() >= 1e-5f;
    GetTransform().SetRotation(isSomewhere ? KZMath::Heading(direction.XY()) : 0);
}

// --- hits

void Bullet::DoCollision(Damageable& /*damageable*/, engine::Vec3 contact) {
    PlayHitEffect(mVFXHashHit, contact);
    if (bReturnUpdate) return;
    if (isExplosion) return Explode();
    ++mCollisionCount;
    ShakeCamera(*this, HitShake);
    if (!Penetration)
        ReturnToPool();
    else if (MultipleHit)
        Speed *= MultipleHitSpeedRate;
}

// Everybody inside the larger area is hit.
void Bullet::Explode() {
    RefCapsuleCollider->Radius = ExplosionSizeRadius;
    RefCapsuleCollider->Height = ExplosionSizeHeight;
    TellTouchesAnew();
    PlayHitEffect(ExplosionVfxHash, GetTransform().Position());
    isExplosion = false;
    bReturnUpdate = true;
    ShakeCamera(*this, ExplosionShake);
    StartRoutine(EndAfterExplosion());
}
engine::Task<> Bullet::EndAfterExplosion() {
    co_await engine::Seconds(ExplosionSeconds);
    ReturnToPool();
}

// --- the end

void Bullet::ReturnToPool() {
    if (isDestroy) return;
    Target = nullptr;
    for (const auto& unit : std::exchange(BlackHoleBhHash, {}))
        if (unit) unit->StopBlackHoleMove();
    if (HasTail())
        LeaveTail();
    else
        GoHome();
}
bool Bullet::HasTail() const {
    if (!VFXObject || !VFXObject->IsActive()) return false;
    std::vector<engine::SceneObject*> parts = VFXObject->Children();
    return std::ranges::any_of(parts, [](const auto* part) { return IsTail(*part); });
}
void Bullet::LeaveTail() {
    mTimer = 0;
    isDestroy = true;
    RefCapsuleCollider->SetEnabled(false);
    for (const auto& part : ParticleSystemRenderers)
        if (part && !IsTail(part->Owner())) part->SetEnabled(false);
    if (DerivedBulletLauncherInstance) DerivedBulletLauncherInstance->SetFireState(false);
}
void Bullet::GoHome() {
    if (auto entry = bulletPoolObject.lock()) entry->ReturnToPool();
}
void Bullet::DestroyImmediately(engine::Vec3 contact) {
    PlayHitEffect(mVFXHashHit, contact);
    ReturnToPool();
}

}  // namespace Kazven::Ingame
