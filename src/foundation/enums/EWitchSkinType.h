#pragma once

#include "engine/data/Enum.h"

namespace Kazven::Enums {

// What a skin changes.
ENGINE_ENUM(EWitchSkinType, Costume = 0, Staff, Book)

}  // namespace Kazven::Enums

namespace Kazven {
using Enums::EWitchSkinType;
}
