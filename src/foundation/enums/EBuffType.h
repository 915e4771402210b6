#pragma once

#include "engine/data/Enum.h"

namespace Kazven::Enums {

// How a buff is treated by cures and immunities.
ENGINE_ENUM(EBuffType, Buff = 0, DeBuff, CC, DeBuff_Ig_Dispel)

}  // namespace Kazven::Enums

namespace Kazven {
using Enums::EBuffType;
}
