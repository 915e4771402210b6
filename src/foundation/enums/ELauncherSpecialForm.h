#pragma once

#include "engine/data/Enum.h"

namespace Kazven::Enums {

// Special forms of bullets, for their description.
ENGINE_ENUM(ELauncherSpecialForm, Laser = 0, Split, NONE)

}  // namespace Kazven::Enums

namespace Kazven {
using Enums::ELauncherSpecialForm;
}
