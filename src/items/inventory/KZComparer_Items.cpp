#include "foundation/CompareTo.h"
#include "foundation/KZComparer.h"
#include "items/inventory/ItemsData.h"

namespace Kazven::KZComparer {

int CompareItem(const Data::Item* item1, const Data::Item* item2) {
    auto rank = [](const Data::Item& item) {
        const Data::ItemInfo* info = Data::ItemsData::Instance()->FindItemInfo(item.Id);
        return info ? info->itemRank : EItemRank::D;
    };
    return AbsentFirst(item1, item2, [&](const auto& a, const auto& b) {
        if (a.IType != b.IType) return CompareTo(a.IType, b.IType);
        return FirstDifference({CompareTo(rank(b), rank(a)), CompareTo(a.Id, b.Id), CompareTo(a.Cnt, b.Cnt)});
    });
}

}  // namespace Kazven::KZComparer
