#pragma once

#include "engine/data/Enum.h"

namespace Kazven::Enums {

// How a skill works.
ENGINE_ENUM(ESkillType, none = 0, active, passive, bullet)

}  // namespace Kazven::Enums

namespace Kazven {
using Enums::ESkillType;
}
