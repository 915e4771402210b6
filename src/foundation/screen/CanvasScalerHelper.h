#pragma once

#include "engine/math/Vec.h"
#include "engine/objects/Component.h"

namespace Kazven::Utils {

// Sizes the widgets of its canvas by the width of 4:3 and 3:2 screens and by the height of all others.
// Without it all of the 1920 × 1080 units show on any screen.
class CanvasScalerHelper final : public engine::Component {
public:
    void Awake() override { Adapt(); }
    void Update() override;  // windows change their shape

private:
    void Adapt();

    engine::Vec2 screen_;
};

}  // namespace Kazven::Utils
