#pragma once

#include "engine/data/Enum.h"

namespace Kazven::Enums {

// What a collection asks of its pets.
ENGINE_ENUM(ECollectionType, Awakening = 0)

}  // namespace Kazven::Enums

namespace Kazven {
using Enums::ECollectionType;
}
