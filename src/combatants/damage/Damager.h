#pragma once

#include <memory>
#include <string>

#include "engine/objects/Component.h"
#include "engine/routines/Event.h"
#include "foundation/enums/EAttr.h"

namespace Kazven::Data {
class CharacterSkill;
}

namespace Kazven::Ingame {

class Bullet;
class CharacterBehaviour;
class Damageable;

// What a hit is made of. A launcher sets it anew for each flight.
struct DamagerValues {
    std::string CollisionTag;        // of the units that it hurts
    std::string CollisionShieldTag;  // and of the shields; empty: none
    float damage = 1;
    bool disableDamageAfterHit = false;
    bool ignoreInvincibility = false;

    engine::Ref<CharacterBehaviour> OwnerBh;             // who fired it
    std::shared_ptr<Data::CharacterSkill> RefSkillInfo;  // with which skill; nothing for ordinary shots
};

// Makes a hit of every unit or shield that its bullet touches.
class Damager final : public engine::Component, public DamagerValues {
public:
    engine::Event<Damager&, Damageable&> OnDamageableHit;  // before the hit counts
    engine::Event<Damager&> OnNonDamageableHit;

    EAttr OwnerAttr() const;  // None without an owner
    void EnableDamage() { m_CanDamage = true; }
    void DisableDamage() { m_CanDamage = false; }

    void Awake() override;
    void OnEnable() override;
    void OnTriggerEnter(engine::Collider& other) override;
    void Describe(engine::Fields& f) override;

private:
    void Hit(Damageable* damageable, engine::Collider& other);
    void PullIn(CharacterBehaviour& unit) const;  // into a black hole

    engine::Ref<Bullet> RefBullet;
    DamagerValues template_;  // what every flight begins with
    bool m_CanDamage = true;
};

}  // namespace Kazven::Ingame
