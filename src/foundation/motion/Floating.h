#pragma once

#include "engine/objects/Component.h"

namespace Kazven::Action {

// Lets its object float up and down for ever.
class Floating final : public engine::Component {
public:
    bool AutoStart = true;
    float PosY = 5;
    float Duration = 10;  // seconds of one way

    void DoAction();

    void Start() override;
    void Describe(engine::Fields& f) override;
};

}  // namespace Kazven::Action
