#pragma once

#include "engine/data/Enum.h"

namespace Kazven::Enums {

// Kinds of events.
ENGINE_ENUM(ETotalEventType, None = 0, LoginReward, SevenDayQuest, EventPass, Roulette, Quest, Shop)

}  // namespace Kazven::Enums

namespace Kazven {
using Enums::ETotalEventType;
}
