#include "combatants/damage/Damageable_Shield.h"

#include "battle/presentation/DamageTextController.h"
#include "combatants/damage/Damager.h"
#include "combatants/shields/Shield.h"
#include "combatants/units/CharacterBehaviour.h"

namespace Kazven::Ingame {

ENGINE_COMPONENT(Damageable_Shield);

void Damageable_Shield::SetHealthMax() {
    CurrentHp = MAXHP;
    OnHealthSet(*this);
}

void Damageable_Shield::TakeDamage(Damager& damager, engine::Vec3 collisionPos, bool isSkillBullet,
                                   bool /*ignoreInvincible*/) {
    EDamageType type = isSkillBullet ? EDamageType::Skill : EDamageType::Normal;
    kzDamageInfo hit{collisionPos, damager.damage, type, false, damager.OwnerBh, RefCharacterBh};
    InvokeDamage(hit, isSkillBullet);
    AfterInvokeDamage(hit);
    if (auto* shield = GetComponent<Shield>()) shield->DoCollision(*this, collisionPos);
    CheckDie(hit.damage, damager.OwnerBh.get());
}
void Damageable_Shield::InvokeDamage(kzDamageInfo& data, bool isSkillBullet) {
    if (RefCharacterBh) CalculateDamage(data, isSkillBullet);
    CurrentHp -= data.damage;
}
void Damageable_Shield::AfterInvokeDamage(kzDamageInfo& data) {
    if (data.damage <= 0) return;
    OnHealthSet(*this);
    if (DamageTextController* numbers = DamageTextController::Existing()) numbers->PrintDamageText(data);
}

bool Damageable_Shield::CheckDie(float /*finalDamage*/, CharacterBehaviour* /*attacker*/) {
    if (CurrentHp > 0) return false;
    OnDie(*this);
    return true;
}

}  // namespace Kazven::Ingame
