#include "foundation/CompareTo.h"
#include "foundation/KZComparer.h"
#include "progress/quests/Quest.h"

namespace Kazven::KZComparer {

int CompareQuest(const Data::Quest* target1, const Data::Quest* target2) {
    return AbsentFirst(target1, target2, [](const auto& a, const auto& b) {
        return FirstDifference({CompareTo(a.Lock(), b.Lock()), CompareTo(b.HaveReward(), a.HaveReward()),
                                CompareTo(a.Id, b.Id)});
    });
}

}  // namespace Kazven::KZComparer
