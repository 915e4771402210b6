#pragma once

#include "engine/data/Enum.h"

namespace Kazven::Enums {

// Grades of items.
ENGINE_ENUM(EItemRank, D = 0, C, B, A, S, SS, SSS, EX, NONE)

}  // namespace Kazven::Enums

namespace Kazven {
using Enums::EItemRank;
}
