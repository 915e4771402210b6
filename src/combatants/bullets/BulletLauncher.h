#pragma once

#include "combatants/bullets/BulletShooter.h"
#include "combatants/bullets/Launchers.h"

namespace Kazven::Ingame {

// The attacks of pets and monsters.
class BulletLauncher final : public PacedShooter, public ILauncher {
public:
    bool UseBulletTransform = false;  // bullets begin at the launcher instead of its owner

    std::string GetFireEffectName() const override { return FireEffectName; }
    std::string GetHitEffectName() const override { return HitEffectName; }
    std::string GetExplosionEffectName() const override { return strVfxExplosion; }
    float GetDamage() const override;

    void SetFireState(bool b) override;
    void SetOwner(CharacterBehaviour& ownerBh) override;
    void SetFacingLeft(bool b) override { Face(b); }
    void SetCollisionTag(const std::string& tag) override { CollisionTag = tag; }
    void SetCollisionTag_Shield(const std::string& tag) override { CollisionTagShield = tag; }
    BulletPool* GetLauncherBulletPool() const override { return CharacterBulletPool.get(); }
    void SetLauncherBulletPool(BulletPool* pool) override { CharacterBulletPool = pool; }
    void ImportVfxHash() override { ImportHashes(); }
    void ClearBulletPool() override { ClearPools(); }

    void OnDisable() override;
    void Describe(engine::Fields& f) override;

protected:
    engine::Vec3 Origin() const override;
    float BulletDamage() const override { return GetDamage(); }
    void Finish(Bullet& bullet) override;
    float Interval() const override;
    bool BeginsApart() const override;
    bool MayAttack() const override;
    engine::Task<> Attack(float pace) override;

private:
    engine::Task<> Fire(float pace);

    bool mUseFireDelegate = false;  // shots leave with the animation of a monster
    engine::Routine burst_;         // that its animation has begun
    float pace_ = 1;                // of that burst
};

}  // namespace Kazven::Ingame
