#pragma once

#include "engine/math/Vec.h"
#include "engine/objects/Component.h"

namespace engine {
class Camera;
}

namespace Kazven::Utils {

// Lets the battle camera show the whole field in a window of any shape: bullets hit only what is in view.
class ScreenRatioHelper final : public engine::Component {
public:
    engine::Ref<engine::Camera> IngameCamera;
    float LeastHalfWidth = 24, LeastHalfHeight = 13.5f;  // world units

    void Awake() override { Adapt(); }
    void Update() override;  // windows change their shape
    void Describe(engine::Fields& f) override;

private:
    void Adapt();

    engine::Vec2 screen_;
};

}  // namespace Kazven::Utils
