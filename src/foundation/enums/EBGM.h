#pragma once

#include "engine/data/Enum.h"

namespace Kazven::Enums {

// Music.
ENGINE_ENUM(EBGM, TITLE = 1, MAIN_STAGE, MAIN_STAGE_BOSS, GOLD_DUNGEON, EXP_DUNGEON, ATTR_DUNGEON, TOWER,
            TIMEATTACK)

}  // namespace Kazven::Enums

namespace Kazven {
using Enums::EBGM;
}
