#pragma once

#include "engine/data/Enum.h"

namespace Kazven::Enums {

// The race of a fighter.
ENGINE_ENUM(ERace, Spirit = 0, Animal, Hextech, Ghost, Demon, None)

}  // namespace Kazven::Enums

namespace Kazven {
using Enums::ERace;
}
