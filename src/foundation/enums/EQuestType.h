#pragma once

#include "engine/data/Enum.h"

namespace Kazven::Enums {

// How often a quest comes back.
ENGINE_ENUM(EQuestType, Daily_Quest = 0, Weekly_Quest)

}  // namespace Kazven::Enums

namespace Kazven {
using Enums::EQuestType;
}
