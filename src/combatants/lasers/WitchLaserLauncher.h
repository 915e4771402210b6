#pragma once

#include "combatants/bullets/Launchers.h"
#include "combatants/lasers/LaserShooter.h"

namespace Kazven::Ingame {

// The witch's weapon when it fires a laser.
class WitchLaserLauncher final : public PacedLaser, public IWitchLauncher {
public:
    Ingame::EWitchLauncherType EWitchLauncherType = EWitchLauncherType::NONE;
    std::string LauncherName;  // that of its object, unless it is given one

    std::string GetFireEffectName() const override { return {}; }
    std::string GetHitEffectName() const override { return HitEffectName; }
    std::string GetExplosionEffectName() const override { return {}; }
    float GetDamage() const override;

    void SetFireState(bool b) override;
    void SetOwner(WitchBehaviour& ownerBh) override;
    void ClearBulletPool() override { ClearPool(); }
    Ingame::EWitchLauncherType GetWitchLauncherType() const { return EWitchLauncherType; }
    // Takes its fire point back from the witch.
    void ReturnLauncher() const;
    engine::Vec3 GetLauncherOffset() const;

    void Start() override;
    void Describe(engine::Fields& f) override;

protected:
    float GetHitDamage() const override { return GetDamage(); }
    float Interval() const override;
    engine::SceneObject* EndParent() const override { return nullptr; }
    bool LooksForAnother() const override { return false; }
    void Finish(Bullet& /*bullet*/) override { BulletAttr = EAttr::None; }
};

}  // namespace Kazven::Ingame
