#include "combatants/damage/Damageable_TimeAttack.h"

#include "engine/objects/SceneObject.h"

namespace Kazven::Ingame {

ENGINE_COMPONENT(Damageable_TimeAttack);

void Damageable_TimeAttack::InvokeDamage(kzDamageInfo& data, bool isSkillBullet) {
    Damageable::InvokeDamage(data, isSkillBullet);
    CurrentHp = MaxHp();
}
void Damageable_TimeAttack::InvokeTrueDamage(kzDamageInfo& data) {
    Damageable::InvokeTrueDamage(data);
    CurrentHp = MaxHp();
}

}  // namespace Kazven::Ingame
