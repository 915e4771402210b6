#pragma once

#include "engine/data/Enum.h"

namespace Kazven::Enums {

// Kinds of growth limits.
ENGINE_ENUM(ELimitationCategory, lv = 0, deck_pet_slot_max, mainstage)

}  // namespace Kazven::Enums

namespace Kazven {
using Enums::ELimitationCategory;
}
