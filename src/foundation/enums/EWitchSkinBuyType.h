#pragma once

#include "engine/data/Enum.h"

namespace Kazven::Enums {

// How a skin of the witch is obtained.
ENGINE_ENUM(EWitchSkinBuyType, None = 0, Shop_Item_Buy, Dia, Quest)

}  // namespace Kazven::Enums

namespace Kazven {
using Enums::EWitchSkinBuyType;
}
