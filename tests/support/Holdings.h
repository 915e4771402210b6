#pragma once

#include "items/inventory/ItemsData.h"

namespace Kazven {

// The player has exactly so many of an item.
inline void Have(int id, double count) {
    Data::ItemsData& items = *Data::ItemsData::Instance();
    items.UseItem(id, items.GetItemCount(id), eItemLogResult::UNKNOWN, false);
    items.AddItem(id, count, eItemLogResult::UNKNOWN, false, true, false);
}
inline double Count(int id) { return Data::ItemsData::Instance()->GetItemCount(id); }

}  // namespace Kazven
