#pragma once

#include "engine/data/Enum.h"

namespace Kazven::Enums {

// Sounds of the interface.
ENGINE_ENUM(ESFXSound, None, title, attr_fire, attr_water, attr_nature, attr_light, attr_dark, tower,
            timeattack, stepup, button, deckin, deckout, equip_lv_up, equip_lv_fail, equip_lv_down)

}  // namespace Kazven::Enums

namespace Kazven {
using Enums::ESFXSound;
}
