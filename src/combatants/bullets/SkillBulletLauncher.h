#pragma once

#include "combatants/bullets/BulletShooter.h"
#include "combatants/bullets/Launchers.h"
#include "combatants/bullets/SkillPreview.h"

namespace Kazven::Ingame {

// Fires one burst of a skill whenever the unit casts it. Its waits are seconds on the clock.
class SkillBulletLauncher final : public BulletShooter, public SkillPreviewSettings, public ISkillLauncher {
public:
    bool NotUseOwnerPos_X = false, NotUseOwnerPos_Y = false;  // bullets begin in the middle of the field
    bool UseBlackHole = false, IgnoreBlackHoleMoveAxis_X = false, IgnoreBlackHoleMoveAxis_Y = false;
    float BlackHolePower = 0;  // world units a second

    std::string GetFireEffectName() const override { return FireEffectName; }
    std::string GetHitEffectName() const override { return HitEffectName; }
    std::string GetExplosionEffectName() const override { return strVfxExplosion; }
    float GetDamage() const override;

    void StartFire() override;
    void SetOwner(CharacterBehaviour& ownerBh) override;
    void SetFacingLeft(bool b) override { Face(b); }
    void SetCollisionTag(const std::string& tag) override { CollisionTag = tag; }
    void SetCollisionTag_Shield(const std::string& tag) override { CollisionTagShield = tag; }
    void ClearPool() override { ClearPools(); }
    void ImportVfxHash() override { ImportHashes(); }
    void SetSkillPreview(bool b) override { ShowPreview(b); }

    void Awake() override;
    void Describe(engine::Fields& f) override;

protected:
    engine::Vec3 Origin() const override;
    float BulletDamage() const override { return GetDamage(); }
    void Finish(Bullet& bullet) override;
    void SetUpDerived(DerivedLauncher& launcher) override;
    engine::SceneObject* FireEffectParent() const override;
};

}  // namespace Kazven::Ingame
