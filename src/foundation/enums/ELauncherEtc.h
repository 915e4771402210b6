#pragma once

#include "engine/data/Enum.h"

namespace Kazven::Enums {

// Side effects of launchers, for their description.
ENGINE_ENUM(ELauncherEtc, Buff = 0, NONE)

}  // namespace Kazven::Enums

namespace Kazven {
using Enums::ELauncherEtc;
}
