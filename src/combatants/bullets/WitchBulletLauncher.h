#pragma once

#include "combatants/bullets/BulletShooter.h"
#include "combatants/bullets/Launchers.h"

namespace Kazven::Ingame {

// The witch's weapon when it fires bullets.
class WitchBulletLauncher final : public PacedShooter, public IWitchLauncher {
public:
    std::string GetFireEffectName() const override { return FireEffectName; }
    std::string GetHitEffectName() const override { return HitEffectName; }
    std::string GetExplosionEffectName() const override { return strVfxExplosion; }
    float GetDamage() const override;

    void SetFireState(bool b) override;
    void SetOwner(WitchBehaviour& ownerBh) override;
    void ClearBulletPool() override { ClearPools(); }
    EWitchLauncherType GetWitchLauncherType() const { return EWitchLauncherType::Bullet; }
    engine::Vec3 GetLauncherOffset() const { return BulletOffset; }

    void Describe(engine::Fields& f) override;

protected:
    engine::Vec3 Heading(float degrees) const override;
    float BulletDamage() const override { return GetDamage(); }
    void Finish(Bullet& /*bullet*/) override { BulletAttr = EAttr::None; }
    void ShowParticles(Bullet& bullet) const override;
    float Interval() const override;
    bool BeginsApart() const override { return true; }
    bool MayAttack() const override;
    engine::Task<> Attack(float pace) override;
};

}  // namespace Kazven::Ingame
