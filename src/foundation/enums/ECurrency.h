#pragma once

#include "engine/data/Enum.h"

namespace Kazven::Enums {

// Item ids of the currencies.
ENGINE_ENUM(ECurrency, Gold = 600001, Diamond = 600003, Cash)

}  // namespace Kazven::Enums

namespace Kazven {
using Enums::ECurrency;
}
