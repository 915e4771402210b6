#pragma once

#include "combatants/bullets/BulletShooter.h"
#include "engine/routines/Callback.h"

namespace Kazven::Ingame {

// Rides on a bullet and fires further ones from it while it flies.
class DerivedLauncher final : public PacedShooter {
public:
    std::shared_ptr<Data::CharacterSkill> RefSkillInfo;  // of the bullet; nothing for ordinary shots
    bool UseCustomDamage = false;                        // instead of the owner's attack
    float CustomDamage = 0;
    float BulletDamageRate = 1;
    bool InValidFire = false;
    engine::Callback<void()> FireCb;  // after each burst

    void SetFireState(bool b);
    void SetOwner(CharacterBehaviour& ownerBh);
    float GetDamage() const;

    void OnDisable() override;
    void Describe(engine::Fields& f) override;

protected:
    engine::Vec3 Heading(float degrees) const override;
    float BulletDamage() const override { return GetDamage(); }
    void Finish(Bullet& bullet) override;
    float Interval() const override { return 1; }
    engine::Task<> Attack(float pace) override;
};

}  // namespace Kazven::Ingame
