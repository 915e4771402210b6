#pragma once

#include "engine/data/Enum.h"

namespace Kazven::Enums {

// Kinds of items; the kind decides where a grant goes.
ENGINE_ENUM(EItemType, Common = 0, Currency, Equipment, Ticket, Bundle, RankBox, ShopProduct, Pet, Remove_AD,
            DropItem, TimeGold, Consumable, Fake, ExpPotion, Material, None, WitchSkin, Rune)

}  // namespace Kazven::Enums

namespace Kazven {
using Enums::EItemType;
}
