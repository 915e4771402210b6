#include "battle/core/SkeletonManager.h"

#include "battle/units/CharacterProducer.h"
#include "battle/units/MonsterProducer.h"
#include "combatants/units/CharacterBehaviour.h"
#include "engine/skeleton/Skeleton.h"
#include "engine/templates/Fields.h"

namespace Kazven::Ingame {

ENGINE_COMPONENT(SkeletonManager);

void SkeletonManager::Describe(engine::Fields& f) {
    f("RefDragonProducer", RefDragonProducer)("RefMonsterProducer", RefMonsterProducer);
}

void SkeletonManager::UpdateSkeleton(float dt) {
    // What an animation tells may end units or make new ones.
    for (auto units : {RefDragonProducer->CharacterBhList, RefMonsterProducer->MonsterBhList,
                       RefMonsterProducer->SpecialMonsterBhList})
        for (const auto& unit : units)
            if (unit && unit->RefSkeleton && !unit->RefSkeleton->OwnUpdate) unit->RefSkeleton->Advance(dt);
}

}  // namespace Kazven::Ingame
