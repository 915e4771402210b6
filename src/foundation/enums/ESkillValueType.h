#pragma once

#include "engine/data/Enum.h"

namespace Kazven::Enums {

// Values of a skill that grow or fill its description.
ENGINE_ENUM(ESkillValueType, none = 0, damage, add_damage, dmg_base, dmg_add_rate, target_count, rate,
            buff_duration_1, buff_duration_2, buff_duration_3, buff_duration_4, buff_defaultValue_1,
            buff_defaultValue_2, buff_defaultValue_3, buff_defaultValue_4, buff_trigger_value_1,
            buff_trigger_value_2, buff_trigger_value_3, buff_trigger_value_4, buff_target_count1,
            buff_target_count2, buff_target_count3, buff_target_count4, buff_trigger_id_buff_defaultValue_1,
            buff_trigger_id_buff_defaultValue_2, buff_trigger_id_buff_defaultValue_3,
            buff_trigger_id_buff_defaultValue_4)

}  // namespace Kazven::Enums

namespace Kazven {
using Enums::ESkillValueType;
}
