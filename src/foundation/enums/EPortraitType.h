#pragma once

#include "engine/data/Enum.h"

namespace Kazven::Enums {

// Parts of a profile picture.
ENGINE_ENUM(EPortraitType, Icon = 0, Frame, Title)

}  // namespace Kazven::Enums

namespace Kazven {
using Enums::EPortraitType;
}
