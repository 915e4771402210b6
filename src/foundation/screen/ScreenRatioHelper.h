#pragma once

#include "engine/math/Vec.h"
#include "engine/objects/Component.h"

namespace engine {
class Camera;
}

namespace Kazven::Utils {

// Lets the battle camera see more of the field's height on screens that are not wide.
class ScreenRatioHelper final : public engine::Component {
public:
    engine::Ref<engine::Camera> IngameCamera;
    float SIZE_16_9 = 11.5f, SIZE_4_3 = 15;  // half heights: wider than 3:2, and all others

    void Awake() override { Adapt(); }
    void Update() override;  // windows change their shape
    void Describe(engine::Fields& f) override;

private:
    void Adapt();

    engine::Vec2 screen_;
};

}  // namespace Kazven::Utils
