#pragma once

#include "engine/data/Enum.h"

namespace Kazven::Enums {

// Whom a skill aims at.
ENGINE_ENUM(ESkillTarget, none = 0, enemy_random, enemy_closest, enemy_all, ally_random, ally_hp_low,
            ally_all, ally_closest, pet_all, pet_random, pet_hp_low, pet_closest, self)

}  // namespace Kazven::Enums

namespace Kazven {
using Enums::ESkillTarget;
}
