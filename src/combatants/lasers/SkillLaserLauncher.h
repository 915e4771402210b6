#pragma once

#include "combatants/bullets/Launchers.h"
#include "combatants/bullets/SkillPreview.h"
#include "combatants/lasers/LaserShooter.h"

namespace Kazven::Ingame {

// Fires one burst of a skill's laser whenever the unit casts it.
class SkillLaserLauncher final : public LaserShooter, public SkillPreviewSettings, public ISkillLauncher {
public:
    std::string GetFireEffectName() const override { return {}; }
    std::string GetHitEffectName() const override { return HitEffectName; }
    std::string GetExplosionEffectName() const override { return {}; }
    float GetDamage() const override;

    void StartFire() override;
    void SetOwner(CharacterBehaviour& ownerBh) override;
    void SetFacingLeft(bool b) override { FacingLeft = b; }
    void SetCollisionTag(const std::string& tag) override { CollisionTag = tag; }
    void SetCollisionTag_Shield(const std::string& tag) override { CollisionTagShield = tag; }
    void ClearPool() override { LaserShooter::ClearPool(); }
    void ImportVfxHash() override {}
    void SetSkillPreview(bool b) override { ShowPreview(b); }

    void Awake() override;
    void FixedUpdate() override;
    void Describe(engine::Fields& f) override;

protected:
    float GetHitDamage() const override { return GetDamage(); }
    void Finish(Bullet& bullet) override;

private:
    engine::Task<> FireAfterDelay();

    engine::Routine mCreateDelayRoutine;
};

}  // namespace Kazven::Ingame
