#pragma once

#include "engine/data/Enum.h"

namespace Kazven::Enums {

// Conditions that contents may ask of a player.
ENGINE_ENUM(eUserConditionCustom, witch_stat_total = 0, stage_clear, have_item, clear_tuto,
            clear_witch_stepup, clear_tower, pet_awakening, equipment_enhance, equipment_refine,
            reach_episode, have_equipment_grade, have_staff_grade, have_book_grade, have_witch_skin, NONE)

}  // namespace Kazven::Enums

namespace Kazven {
using Enums::eUserConditionCustom;
}
