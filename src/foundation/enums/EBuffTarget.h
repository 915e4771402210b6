#pragma once

#include "engine/data/Enum.h"

namespace Kazven::Enums {

// Who gets a buff.
ENGINE_ENUM(EBuffTarget, none = 0, self, target, attacker, ally_all, ally_closest, ally_random, enemy_all,
            enemy_closest, custom, pet_all, pet_random, pet_hp_low, pet_closest, pet_water, pet_fire,
            pet_nature, pet_light, pet_dark, pet_animal, pet_spirit, pet_hextech, pet_ghost, pet_demon)

}  // namespace Kazven::Enums

namespace Kazven {
using Enums::EBuffTarget;
}
