#pragma once

#include "engine/data/Enum.h"

namespace Kazven::Enums {

// Orders of equipment lists.
ENGINE_ENUM(EEquipmentSortType, Rank = 0, Lv, Id)

}  // namespace Kazven::Enums

namespace Kazven {
using Enums::EEquipmentSortType;
}
