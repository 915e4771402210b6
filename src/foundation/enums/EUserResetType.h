#pragma once

#include "engine/data/Enum.h"

namespace Kazven::Enums {

// Units of the periods after which uses come back.
ENGINE_ENUM(EUserResetType, Time = 0, Daily, Weekly, Monthly)

}  // namespace Kazven::Enums

namespace Kazven {
using Enums::EUserResetType;
}
