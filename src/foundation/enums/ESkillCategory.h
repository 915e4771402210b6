#pragma once

#include "engine/data/Enum.h"

namespace Kazven::Enums {

// Whose skill it is.
ENGINE_ENUM(ESkillCategory, Pet = 0, Monster, Witch, Equip)

}  // namespace Kazven::Enums

namespace Kazven {
using Enums::ESkillCategory;
}
