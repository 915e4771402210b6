#pragma once

#include "engine/data/Enum.h"

namespace Kazven::Enums {

// The attribute of a fighter.
ENGINE_ENUM(EAttr, Water = 0, Fire, Nature, Light, Dark, None)

}  // namespace Kazven::Enums

namespace Kazven {
using Enums::EAttr;
}
