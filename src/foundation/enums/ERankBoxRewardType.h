#pragma once

#include "engine/data/Enum.h"

namespace Kazven::Enums {

// What a rank box yields.
ENGINE_ENUM(ERankBoxRewardType, Pet = 0, Equipment, Staff, Book, Gem, WitchSkill, WitchSKill_Active,
            WitchSkill_Passive, SelectPet)

}  // namespace Kazven::Enums

namespace Kazven {
using Enums::ERankBoxRewardType;
}
