#pragma once

#include "engine/data/Enum.h"

namespace Kazven::Enums {

// Kinds of shop products; each shop tab lists one.
ENGINE_ENUM(EProductType, None = 0, Diamond, Package, Material, Ticket, Pass, Skin, Limited, Event, FreeEvent,
            NewbieShop = 14, ReturnShop, GooglePlayPoint = 28)

}  // namespace Kazven::Enums

namespace Kazven {
using Enums::EProductType;
}
