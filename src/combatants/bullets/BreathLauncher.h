#pragma once

#include "combatants/bullets/BulletPool.h"
#include "engine/routines/Callback.h"

namespace Kazven::Ingame {

class CharacterBehaviour;

// Breathes and pauses by turns while it is switched on. What it hits is hit by bullets that nobody sees. Times are
// seconds on the clock.
class BreathLauncher final : public engine::Component {
public:
    engine::Ref<BulletPool> CharacterBulletPool;
    engine::Ref<CharacterBehaviour> OwnerBh;
    bool FireState = false, FacingLeft = false, InValidFire = false;
    std::string CollisionTag;
    engine::Ref<engine::SceneObject> BreathTemplate;
    engine::Vec3 BreathScale{1, 1, 1}, BreathOffset;
    float BreathDuration = -1, BreathShotGap = -1;  // of a breath and a pause; -1: without end
    bool Penetration = true;
    float ShotSpawnGap = 0.3f, BulletSpeed = 50, BulletDestroyTime = -1, PenetrationOffTime = -1;
    engine::Callback<void()> FireCb;  // after each bullet

    void SetFireState(bool state) { FireState = state; }
    void SetOwner(CharacterBehaviour& ownerBh);
    float GetDamage() const;

    void Awake() override;
    void FixedUpdate() override;
    void OnDisable() override;
    void Describe(engine::Fields& f) override;

private:
    void ShowBreath(bool isOn);
    engine::Task<> Shoot();
    void SpawnCarrier();

    bool mIsFiring = true;  // breathes, or pauses
    float mTimer = 0;       // of this phase
    engine::Ref<engine::SceneObject> mBreathObject;
    engine::Routine mShootingRoutine;
};

}  // namespace Kazven::Ingame
