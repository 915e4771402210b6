/*
 * Works out the camera's half height again when the screen size differs from the one last seen.
 */
#include "foundation/screen/ScreenRatioHelper.h"

#include <algorithm>

#include "engine/device/Device.h"
#include "engine/draw/Camera.h"
#include "engine/templates/Fields.h"

namespace Kazven::Utils {

ENGINE_COMPONENT(ScreenRatioHelper);

void ScreenRatioHelper::Update() {
    if (engine::Get<engine::Device>().Screen != screen_) Adapt();
}

void ScreenRatioHelper::Adapt() {
    screen_ = engine::Get<engine::Device>().Screen;
    float aspect = screen_.x / screen_.y;
    // The larger height satisfies both minimums. With the defaults, 4:3 needs 24 / 1.333 = 18 and
    // gets it, while 21:9 would need about 10.3 for the width and keeps 13.5.
    if (IngameCamera) IngameCamera->HalfHeight = std::max(LeastHalfHeight, LeastHalfWidth / aspect);
}

void ScreenRatioHelper::Describe(engine::Fields& f) {
    f("IngameCamera", IngameCamera)("LeastHalfWidth", LeastHalfWidth)("LeastHalfHeight", LeastHalfHeight);
}

}  // namespace Kazven::Utils
