#pragma once

#include "engine/data/Enum.h"

namespace Kazven::Enums {

// Where a skin's icon lies.
ENGINE_ENUM(EWitchSkinIconAtlasType, Character = 0, Item, None)

}  // namespace Kazven::Enums

namespace Kazven {
using Enums::EWitchSkinIconAtlasType;
}
