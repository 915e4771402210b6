#pragma once

#include <memory>

#include "combatants/bullets/LauncherSettings.h"
#include "engine/objects/Component.h"

namespace Kazven::Data {
class CharacterSkill;
}

namespace Kazven::Ingame {

class Bullet;
class CharacterBehaviour;
class DerivedLauncher;

// What all launchers of bullets have in common: a burst, and how one bullet is made ready and let go.
class BulletShooter : public engine::Component, public LauncherSettings {
public:
    engine::Ref<CharacterBehaviour> OwnerBh;  // without one, the unit on the object or above it

    void Awake() override;

protected:
    // Waits last so many seconds for each second of the settings. Without a pool nothing is fired.
    engine::Task<> Burst(float pace);

    // --- where launchers differ
    virtual engine::Vec3 Origin() const { return GetTransform().Position(); }
    // Facing left mirrors the direction; of some launchers it turns it by half instead.
    virtual engine::Vec3 Heading(float degrees) const;
    engine::Vec3 HalfTurn(float degrees) const;
    virtual float BulletDamage() const = 0;
    // The last word about a bullet that is ready to fly.
    virtual void Finish(Bullet& /*bullet*/) {}
    virtual void SetUpDerived(DerivedLauncher& /*launcher*/) {}
    virtual engine::SceneObject* FireEffectParent() const { return &Owner(); }
    virtual void ShowParticles(Bullet& bullet) const;

    void ClearPools();
    void ImportHashes();  // of the effects that are not known yet

private:
    void Search();
    void SpawnBullet(int i);
    engine::Vec3 Place(size_t i) const;
    void SetValues(Bullet& bullet, float degrees) const;
    void SetDamager(Bullet& bullet) const;
    void SetMovement(Bullet& bullet, int i) const;
    void SetDerived(Bullet& bullet);

    engine::Ref<CharacterBehaviour> mTarget;
    int32_t mFireVfxHash = -1, mHitVfxHash = -1, mExplosionVfxHash = -1;  // -1: none
};

// Fires bursts for itself while it is switched on.
class PacedShooter : public BulletShooter {
public:
    bool FireState = false;

    void OnDisable() override;

protected:
    void Switch(bool isOn);

    static constexpr float SwingLead = 0.12f;  // seconds: the swing falls together with the shot

    // Factor on the time between bursts.
    virtual float Interval() const = 0;
    // The first shot comes after a part of the gap: a party that begins together must not shoot together.
    virtual bool BeginsApart() const { return false; }
    // False: the shot that is due is lost.
    virtual bool MayAttack() const { return true; }
    virtual engine::Task<> Attack(float pace) { return Burst(pace); }

private:
    engine::Task<> Shoot();

    engine::Routine mShootingRoutine;
};

}  // namespace Kazven::Ingame
