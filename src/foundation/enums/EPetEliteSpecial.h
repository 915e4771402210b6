#pragma once

#include "engine/data/Enum.h"

namespace Kazven::Enums {

// What a pet opens at an elite grade.
ENGINE_ENUM(EPetEliteSpecial, None = 0, Passive_Open, Potential, Effect, GlobalBuff)

}  // namespace Kazven::Enums

namespace Kazven {
using Enums::EPetEliteSpecial;
}
