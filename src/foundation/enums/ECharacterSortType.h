#pragma once

#include "engine/data/Enum.h"

namespace Kazven::Enums {

// Orders of pet lists.
ENGINE_ENUM(ECharacterSortType, Rank = 0, Lv, Power, Atk, Def, Hp, Id, Attr, Awakening, Race)

}  // namespace Kazven::Enums

namespace Kazven {
using Enums::ECharacterSortType;
}
