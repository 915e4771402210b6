#include "foundation/CompareTo.h"
#include "foundation/KZComparer.h"
#include "items/collection/CollectionData.h"

namespace Kazven::KZComparer {

int CompareCollection(const Data::CollectionInfo* info_1, const Data::CollectionInfo* info_2) {
    return AbsentFirst(info_1, info_2, [](const auto& a, const auto& b) {
        const Data::CollectionData& collections = *Data::CollectionData::Instance();
        return FirstDifference(
            {CompareTo(collections.CheckCollectionClear(b), collections.CheckCollectionClear(a)),
             CompareTo(a.id, b.id)});
    });
}

}  // namespace Kazven::KZComparer
