#pragma once

#include "engine/data/Enum.h"

namespace Kazven::Enums {

// Ranks of characters.
ENGINE_ENUM(ERank, R = 0, U, E, L, Witch = 10, None = 999)

}  // namespace Kazven::Enums

namespace Kazven {
using Enums::ERank;
}
