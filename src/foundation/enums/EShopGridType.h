#pragma once

#include "engine/data/Enum.h"

namespace Kazven::Enums {

// Layouts of shop tabs.
ENGINE_ENUM(EShopGridType, Promotion = 0, Normal, Event)

}  // namespace Kazven::Enums

namespace Kazven {
using Enums::EShopGridType;
}
