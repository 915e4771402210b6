#pragma once

#include "combatants/bullets/Launchers.h"
#include "combatants/lasers/LaserShooter.h"

namespace Kazven::Ingame {

// The attacks of pets and monsters that fire a laser.
class LaserLauncher final : public PacedLaser, public ILauncher {
public:
    std::string GetFireEffectName() const override { return {}; }
    std::string GetHitEffectName() const override { return HitEffectName; }
    std::string GetExplosionEffectName() const override { return {}; }
    float GetDamage() const override;

    void SetFireState(bool b) override;
    void SetOwner(CharacterBehaviour& ownerBh) override;
    // Too late for the beam: its fire point has been turned when it was made.
    void SetFacingLeft(bool b) override { FacingLeft = b; }
    void SetCollisionTag(const std::string& tag) override { CollisionTag = tag; }
    void SetCollisionTag_Shield(const std::string& tag) override { CollisionTagShield = tag; }
    BulletPool* GetLauncherBulletPool() const override { return CharacterBulletPool.get(); }
    void SetLauncherBulletPool(BulletPool* pool) override { CharacterBulletPool = pool; }
    void ImportVfxHash() override {}
    void ClearBulletPool() override { ClearPool(); }

    void Describe(engine::Fields& f) override { DescribePacedLaser(f); }

protected:
    float GetHitDamage() const override { return GetDamage(); }
    float Interval() const override;
    void OnBurst() override;
    void OnShot() override;
};

}  // namespace Kazven::Ingame
