#include "combatants/damage/Damager.h"

#include "combatants/bullets/Bullet.h"
#include "combatants/damage/Damageable_Shield.h"
#include "combatants/units/CharacterBehaviour.h"
#include "engine/templates/Fields.h"
#include "engine/world/Collider.h"

namespace Kazven::Ingame {

ENGINE_COMPONENT(Damager);

namespace {

constexpr float PullOnBosses = 0.25f;  // share of a black hole's power

}  // namespace

void Damager::Describe(engine::Fields& f) {
    f("CollisionTag", CollisionTag)("CollisionShieldTag", CollisionShieldTag)("damage", damage);
    f("disableDamageAfterHit", disableDamageAfterHit)("ignoreInvincibility", ignoreInvincibility);
    f("OnDamageableHit", OnDamageableHit)("OnNonDamageableHit", OnNonDamageableHit);
}
void Damager::Awake() {
    RefBullet = GetComponent<Bullet>();
    template_ = *this;
}
void Damager::OnEnable() {
    static_cast<DamagerValues&>(*this) = template_;
    m_CanDamage = true;
}

EAttr Damager::OwnerAttr() const { return OwnerBh ? OwnerBh->Attr() : EAttr::None; }

void Damager::OnTriggerEnter(engine::Collider& other) {
    if (!m_CanDamage) return;
    const std::string& tag = other.Owner().Tag;
    if (!CollisionShieldTag.empty() && tag == CollisionShieldTag)
        Hit(other.GetComponent<Damageable_Shield>(), other);
    if (!IsActive() || tag != CollisionTag) return;
    auto* unit = other.GetComponent<CharacterBehaviour>();
    // A homing laser hurts nobody but its target.
    if (RefBullet && RefBullet->LaserHoming && RefBullet->Target != unit) return;
    if (RefBullet && RefBullet->BlackHole && unit && !unit->IsMoving) PullIn(*unit);
    Hit(unit ? unit->RefDamageable.get() : nullptr, other);
}

void Damager::Hit(Damageable* damageable, engine::Collider& other) {
    if (!damageable) return OnNonDamageableHit(*this);
    engine::Vec3 place = other.ClosestPoint(GetTransform().Position().XY());
    OnDamageableHit(*this, *damageable);
    damageable->TakeDamage(*this, place, RefSkillInfo != nullptr, ignoreInvincibility);
    // The hit may have ended the stage, and the flight with it.
    if (!IsActive()) return;
    if (RefBullet) RefBullet->DoCollision(*damageable, place);
    if (disableDamageAfterHit) m_CanDamage = false;
}

void Damager::PullIn(CharacterBehaviour& unit) const {
    engine::Vec3 to = RefBullet->GetTransform().Position(), from = unit.GetTransform().Position();
    if (RefBullet->IgnoreBlackHoleMoveAxis_X) to.x = from.x;
    if (RefBullet->IgnoreBlackHoleMoveAxis_Y) to.y = from.y;
    unit.SetBlackHoleMove(to, RefBullet->BlackHolePower * (unit.isBoss ? PullOnBosses : 1));
    RefBullet->BlackHoleBhHash.emplace_back(unit);
}

}  // namespace Kazven::Ingame
