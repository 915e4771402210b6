#pragma once

#include "engine/data/Enum.h"

namespace Kazven::Enums {

// How bullets fly, for their description.
ENGINE_ENUM(ELauncherTrajectory, Direct = 0, Curve, Homing, Boomerang, NONE)

}  // namespace Kazven::Enums

namespace Kazven {
using Enums::ELauncherTrajectory;
}
