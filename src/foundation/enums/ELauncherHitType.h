#pragma once

#include "engine/data/Enum.h"

namespace Kazven::Enums {

// How bullets hit, for their description.
ENGINE_ENUM(ELauncherHitType, Single = 0, Penetrate, Explosion, Conversion, NONE)

}  // namespace Kazven::Enums

namespace Kazven {
using Enums::ELauncherHitType;
}
