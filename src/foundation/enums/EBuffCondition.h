#pragma once

#include "engine/data/Enum.h"

namespace Kazven::Enums {

// What must happen before a buff of a skill is given.
ENGINE_ENUM(EBuffCondition, none = 0, damaged, damaged2, damaged3, damaged4, damaged5, damaged10, damaged15,
            target_hit_dead, died, start_wave, start_stage, appear, use_active, hit_active, died_by_active,
            enemy_appear, attack, fire_5)

}  // namespace Kazven::Enums

namespace Kazven {
using Enums::EBuffCondition;
}
