#include "foundation/CompareTo.h"
#include "foundation/KZComparer.h"
#include "screens/battle/UIPlayerInventory.h"

namespace Kazven::KZComparer {

int CompareInventoryItem(const UI::UIPlayerInventoryItem* item1, const UI::UIPlayerInventoryItem* item2) {
    auto alive = [](const auto* cell) { return cell && !cell->IsGone() ? cell : nullptr; };
    return AbsentFirst(alive(item1), alive(item2),
                       [](const auto& a, const auto& b) { return CompareTo(a.Id(), b.Id()); });
}

}  // namespace Kazven::KZComparer
