#pragma once

#include "engine/data/Enum.h"

namespace Kazven::Enums {

// Who receives an account-wide bonus.
ENGINE_ENUM(EApplyType, None = 0, Base, Witch, Pet, Pet_Water, Pet_Fire, Pet_Nature, Pet_Light, Pet_Dark,
            Pet_Spirit, Pet_Animal, Pet_Hextech, Pet_Ghost, Pet_Demon)

}  // namespace Kazven::Enums

namespace Kazven {
using Enums::EApplyType;
}
