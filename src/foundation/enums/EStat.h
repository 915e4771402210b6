#pragma once

#include "engine/data/Enum.h"

namespace Kazven::Enums {

// The basic stats.
ENGINE_ENUM(EStat, Atk = 0, Def, Hp, Recovery, Cri, CriDmg)

}  // namespace Kazven::Enums

namespace Kazven {
using Enums::EStat;
}
