#include "combatants/skills/BuffManager.h"
#include "foundation/CompareTo.h"
#include "foundation/KZComparer.h"

namespace Kazven::KZComparer {

int CompareBuff(const Ingame::_Buff* buff1, const Ingame::_Buff* buff2) {
    return AbsentFirst(buff1, buff2, [](const auto& a, const auto& b) {
        return FirstDifference(
            {CompareTo(a.ID(), b.ID()), CompareTo(a.BuffEffectType(), b.BuffEffectType())});
    });
}

}  // namespace Kazven::KZComparer
