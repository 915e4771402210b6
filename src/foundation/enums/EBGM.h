#pragma once

#include "engine/data/Enum.h"

namespace Kazven::Enums {

// Pieces of music. The content keeps each as "Music/" and its name.
ENGINE_ENUM(EBGM, NONE, TITLE, MAIN_STAGE, MAIN_STAGE_BOSS, GOLD_DUNGEON, EXP_DUNGEON, ATTR_DUNGEON, TOWER,
            TIMEATTACK)

}  // namespace Kazven::Enums

namespace Kazven {
using Enums::EBGM;
}
