#include "foundation/CompareTo.h"
#include "foundation/KZComparer.h"
#include "stats/skills/SkillInfo.h"

namespace Kazven::KZComparer {

int CompareSkillBuff(const Data::SkillBuff* skillBuff1, const Data::SkillBuff* skillBuff2) {
    return AbsentFirst(skillBuff1, skillBuff2, [](const auto& a, const auto& b) {
        return FirstDifference({CompareTo(b.buffCondition, a.buffCondition), CompareTo(b.buffId, a.buffId),
                                CompareTo(b.buffIdx, a.buffIdx)});
    });
}

}  // namespace Kazven::KZComparer
