#pragma once

#include "engine/data/Enum.h"

namespace Kazven::Enums {

// Difficulties, for their labels.
ENGINE_ENUM(EStoryBookDifficulty, Normal = 0, Hard, Very_Hard, END)

}  // namespace Kazven::Enums

namespace Kazven {
using Enums::EStoryBookDifficulty;
}
