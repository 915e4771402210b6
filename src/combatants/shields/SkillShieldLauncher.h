#pragma once

#include "combatants/bullets/Launchers.h"
#include "combatants/bullets/ShotSettings.h"
#include "combatants/bullets/SkillPreview.h"
#include "combatants/shields/ShieldPool.h"

namespace Kazven::Ingame {

// Puts up shields around its unit whenever that casts the skill; those of the last time are called back. They hold as
// much as the skill would hurt. Its waits are seconds on the clock.
class SkillShieldLauncher final : public engine::Component,
                                  public ShotSettings,
                                  public SkillPreviewSettings,
                                  public ISkillLauncher {
public:
    engine::Ref<ShieldPool> CharacterBulletPool;
    engine::Ref<CharacterBehaviour> OwnerBh;
    float BulletColliderSize = 0.5f;  // radius
    std::string CollisionTag;
    std::string ReturnEffectName, DestroyEffectName;
    engine::Vec3 ReturnShieldOffset, DestroyShieldOffset;

    std::string GetFireEffectName() const override { return FireEffectName; }
    std::string GetHitEffectName() const override { return {}; }
    std::string GetExplosionEffectName() const override { return {}; }
    std::vector<std::string> GetOtherEffectNames() const override {
        return {ReturnEffectName, DestroyEffectName};
    }
    float GetDamage() const override;
    EAttr BulletAttr() const;

    void StartFire() override;
    void SetOwner(CharacterBehaviour& ownerBh) override;
    void SetFacingLeft(bool b) override { Face(b); }
    void SetCollisionTag(const std::string& tag) override { CollisionTag = tag; }
    void SetCollisionTag_Shield(const std::string&) override {}
    // Of the shields: it decides whose bullets they stop.
    void SetLauncherTag(const std::string& tag) override { Owner().Tag = tag; }
    void ClearPool() override;
    void ImportVfxHash() override;
    void SetSkillPreview(bool b) override { ShowPreview(b); }

    void Awake() override;
    void Describe(engine::Fields& f) override;

private:
    engine::Task<> Fire();
    void PutUp(size_t i);
    void SetLook(Shield& shield) const;

    int32_t mVFXHashFire = -1;                    // -1: none
    std::vector<engine::Ref<Shield>> ShieldList;  // of the last time
};

}  // namespace Kazven::Ingame
