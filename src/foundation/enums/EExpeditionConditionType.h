#pragma once

#include "engine/data/Enum.h"

namespace Kazven::Enums {

// What an expedition asks of a pet.
ENGINE_ENUM(EExpeditionConditionType, Lv = 0, Attr, Race, Elite)

}  // namespace Kazven::Enums

namespace Kazven {
using Enums::EExpeditionConditionType;
}
