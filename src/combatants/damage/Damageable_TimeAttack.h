#pragma once

#include "combatants/damage/Damageable.h"

namespace Kazven::Ingame {

// Of the boss whose hit points never end: each hit counts in full and leaves no trace.
class Damageable_TimeAttack final : public Damageable {
public:
    bool CheckDie(float, CharacterBehaviour*) override { return false; }

protected:
    void InvokeDamage(kzDamageInfo& data, bool isSkillBullet) override;
    void InvokeTrueDamage(kzDamageInfo& data) override;
};

}  // namespace Kazven::Ingame
