#pragma once

#include "engine/objects/Component.h"

namespace Kazven::Action {

// Ends its object after a while, also when it is hidden by then.
class AutoDestroy final : public engine::Component {
public:
    float Delay = 1;  // seconds from its start on

    void Start() override;
    void Describe(engine::Fields& f) override;
};

}  // namespace Kazven::Action
