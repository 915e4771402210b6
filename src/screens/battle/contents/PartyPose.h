#pragma once

#include <vector>

#include "engine/objects/Component.h"

namespace engine {
class SkeletonGraphic;
}

namespace Kazven::UI {

class SkeletonForUI;

// The party that fought, on the edge of a result: the witch as she is dressed, and her pets beside her. A place
// without a pet is hidden.
class PartyPose final : public engine::Component {
public:
    engine::Ref<engine::SkeletonGraphic> Witch;
    std::vector<engine::Ref<SkeletonForUI>> Pets;  // in the order in which the places fill

    void OnEnable() override;
    void Describe(engine::Fields& f) override;
};

}  // namespace Kazven::UI
