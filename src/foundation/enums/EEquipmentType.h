#pragma once

#include "engine/data/Enum.h"

namespace Kazven::Enums {

// The witch's equipment by slot.
ENGINE_ENUM(EEquipmentType, Staff = 0, Book, Gem, Rune)

}  // namespace Kazven::Enums

namespace Kazven {
using Enums::EEquipmentType;
}
