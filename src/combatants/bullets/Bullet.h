#pragma once

#include <memory>
#include <vector>

#include "combatants/bullets/BulletFlight.h"
#include "combatants/bullets/ShotLook.h"
#include "engine/world/Collider.h"

namespace Kazven::Ingame {

class BulletObject;
class Damageable;
class Damager;
class DerivedLauncher;

// How a bullet flies and ends. Its launcher sets it anew for each flight. Times are battle seconds.
struct BulletValues {
    bool DestroyWhenOutOfView = true;
    int32_t mVFXHashHit = -1;  // -1: none
    engine::Ref<CharacterBehaviour> OwnerBh;

    // --- the way
    engine::Vec3 Force;  // of length 1
    float Speed = 0;     // world units a second
    float Accel = 0, AccelDelay = 0;
    float HighestSpeed = 0, LowestSpeed = 0;  // while it accelerates; 0 and -1: none
    float ScaleUpSpeed = 0;                   // thousandths a step
    bool UseAddRotate = false, AddRotateFacingLeft = false;
    float AddRotatePerTime = 0;  // degrees a second
    float AddRotatePerTimeStart = 0, AddRotatePerTimeLimit = 0, AddRotateStartTime = 0;
    bool LaserHoming = false;  // stays on its target
    engine::Ref<CharacterBehaviour> Target;

    // --- its hits
    bool Penetration = false;
    float PenetrationOffTime = -1;  // -1: never
    bool MultipleHit = false;
    float MultipleHitInterval = 0, MultipleHitSpeedRate = 0;
    bool BlackHole = false, IgnoreBlackHoleMoveAxis_X = false, IgnoreBlackHoleMoveAxis_Y = false;
    float BlackHolePower = 0;
    bool isExplosion = false;
    float ExplosionSizeRadius = 0, ExplosionSizeHeight = 0;
    int32_t ExplosionVfxHash = -1;

    // --- its end; 0 and below: none
    float TimeBeforeAutodestruct = -1;
    int BulletDestroyCount = 0;  // hits
};

// A shot in flight. The game manager steps it, its Damager tells it what it has hit, and it ends by going back
// to its pool.
class Bullet final : public engine::Component, public BulletValues, public ShotLook {
public:
    engine::Ref<engine::CapsuleCollider> RefCapsuleCollider;
    engine::Ref<Damager> RefDamager;
    std::weak_ptr<BulletObject> bulletPoolObject;

    // These stay from launch to launch.
    BulletComponentHoming RefComponentHoming;
    BulletComponentBezier RefComponentBezier;
    engine::Ref<DerivedLauncher> DerivedBulletLauncherInstance;

    std::vector<engine::Ref<CharacterBehaviour>> BlackHoleBhHash;  // units that it pulls

    void UpdateBullet(float dt);  // once a fixed step
    void DoCollision(Damageable& damageable, engine::Vec3 contact);
    void ReturnToPool();
    void DestroyImmediately(engine::Vec3 contact);

    void LookAhead() { LookAhead(Force); }
    void LookAhead(engine::Vec3 direction);
    // With nothing of an earlier path left.
    void FlyStraight(engine::Vec3 direction, float speed);

    void Awake() override;
    void OnEnable() override;
    void Describe(engine::Fields& f) override;

private:
    bool IsOver() const;
    void TellTouchesAnew();
    void UpdatePenetration();
    void Fly(float dt);
    float SpeedNow() const;
    void Explode();
    engine::Task<> EndAfterExplosion();
    bool HasTail() const;
    void LeaveTail();
    void GoHome();

    float mTimer = 0, mNextMultipleHitTime = 0;
    int mCollisionCount = 0;
    bool isDestroy = false;      // a part of the look plays on when the bullet has ended
    bool bReturnUpdate = false;  // exploded

    // --- what every flight begins with
    BulletValues template_;
    std::string tag_;
    float colliderRadius_ = 0, colliderHeight_ = 0;
    engine::Vec2 colliderCenter_;
    engine::CapsuleAxis colliderAxis_ = engine::CapsuleAxis::Across;
};

}  // namespace Kazven::Ingame
