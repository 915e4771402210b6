#pragma once

#include "engine/data/Enum.h"

namespace Kazven::Enums {

// Languages of the game.
ENGINE_ENUM(ESelectLanguage, KOR = 0, ENG, JA, ZH_CH, ZH_TW)

}  // namespace Kazven::Enums

namespace Kazven {
using Enums::ESelectLanguage;
}
