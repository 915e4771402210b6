#pragma once

#include "engine/objects/Component.h"

namespace Kazven::Ingame {

class CharacterProducer;
class MonsterProducer;

// Lets the skeletons of all units move at the pace of the battle.
class SkeletonManager final : public engine::Component {
public:
    engine::Ref<CharacterProducer> RefDragonProducer;
    engine::Ref<MonsterProducer> RefMonsterProducer;

    void UpdateSkeleton(float dt);  // once a frame

    void Describe(engine::Fields& f) override;
};

}  // namespace Kazven::Ingame
