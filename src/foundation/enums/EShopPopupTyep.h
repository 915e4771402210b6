#pragma once

#include "engine/data/Enum.h"

namespace Kazven::Enums {

// How a product is bought: by quantity or one at a time.
ENGINE_ENUM(EShopPopupTyep, Normal = 0, Promotion)

}  // namespace Kazven::Enums

namespace Kazven {
using Enums::EShopPopupTyep;
}
