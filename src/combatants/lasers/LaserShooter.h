#pragma once

#include "combatants/lasers/LaserSettings.h"
#include "engine/objects/Component.h"

namespace Kazven {
class CustomMoveAndRotate;
}

namespace Kazven::Ingame {

class Bullet;
class CharacterBehaviour;
class ILaser;

// What all launchers of lasers have in common: the beam at their fire point, its aim, and the bullets along it.
class LaserShooter : public engine::Component, public LaserSettings {
public:
    engine::Ref<CharacterBehaviour> OwnerBh;  // without one, the unit on the object or above it

    void Awake() override;
    void OnDisable() override;

protected:
    void StartFiring();
    void StopFiring();
    // Turns the beam to its target and draws it. False when nobody can be aimed at.
    bool UpdateBeam();
    void ClearPool() const;

    // --- where launchers differ
    virtual float GetHitDamage() const = 0;
    // Factor on the time between hits.
    virtual float Interval() const { return 1; }
    virtual engine::SceneObject* EndParent() const;
    // The target has died: false ends the burst instead of looking for another.
    virtual bool LooksForAnother() const { return true; }
    virtual void Finish(Bullet& /*bullet*/) {}
    virtual void OnBurst() {}
    virtual void OnShot() {}

    float mTimer = 0;             // of this burst or gap
    bool mIsFiringLaser = false;  // in a burst

private:
    void MakeLaser();
    bool Aim();
    CharacterBehaviour* FindTarget() const;
    void OnHit(engine::SceneObject& struck);
    engine::Task<> Shoot();
    void SpawnBullet();

    engine::Ref<CharacterBehaviour> mTarget;
    engine::Ref<engine::SceneObject> mLaserObject;
    ILaser* mLaser = nullptr;  // of that object
    engine::Ref<CustomMoveAndRotate> mCustomMoveAndRotate;
    engine::Routine mShootingRoutine;
    double mNextShotTime = 0;
};

// Fires bursts with gaps between them while it is switched on.
class PacedLaser : public LaserShooter {
public:
    float LaserShotGap = -1;
    bool UseFirePointObject = false;  // the witch carries that object instead of the fire point
    engine::Ref<engine::SceneObject> FirePointObject;
    bool FireState = false;

    void FixedUpdate() override;
    void OnDisable() override;

protected:
    PacedLaser() { mIsFiringLaser = true; }
    void Switch(bool isOn);
    void DescribePacedLaser(engine::Fields& f);
    // The fire point moves with that object from now on, as far away from it as it was from the last one.
    void CarryFirePoint(engine::SceneObject& carrier) const;

private:
    bool IsHeldUp(float dt);

    float m_fElapsedTime = 0;  // since it was enabled
    float m_stunTime = 0;      // left of its pause
};

}  // namespace Kazven::Ingame
