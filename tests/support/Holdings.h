#pragma once

#include "items/inventory/ItemsData.h"

namespace Kazven {

inline Data::ItemsData& Items() { return *Data::ItemsData::Instance(); }

// The player has exactly so many of an item.
inline void Have(int id, double count) {
    Items().UseItem(id, Items().GetItemCount(id), eItemLogResult::UNKNOWN, false);
    Items().AddItem(id, count, eItemLogResult::UNKNOWN, false);
}
inline double Count(int id) { return Items().GetItemCount(id); }

}  // namespace Kazven
