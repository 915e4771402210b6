#pragma once

#include "engine/data/Enum.h"

namespace Kazven::Enums {

// How a tower floor is won.
ENGINE_ENUM(ETowerClearType, Boss_Kill = 0, Time_Survival, Count_Kill, NONE)

}  // namespace Kazven::Enums

namespace Kazven {
using Enums::ETowerClearType;
}
