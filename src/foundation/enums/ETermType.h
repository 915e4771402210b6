#pragma once

#include "engine/data/Enum.h"

namespace Kazven::Enums {

// How often a limit starts again.
ENGINE_ENUM(ETermType, None = 0, Daily, Weekly, Monthly, Once, loginreward, Complete)

}  // namespace Kazven::Enums

namespace Kazven {
using Enums::ETermType;
}
