#pragma once

#include "engine/data/Enum.h"

namespace Kazven::Enums {

// What has a summon level.
ENGINE_ENUM(EUserSummonLevelType, Equip_Summon_Staff = 0, Equip_Summon_Book, Gem_Summon, Rune_Summon)

}  // namespace Kazven::Enums

namespace Kazven {
using Enums::EUserSummonLevelType;
}
