#include "foundation/screen/ScreenRatioHelper.h"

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
    if (IngameCamera) IngameCamera->HalfHeight = screen_.x / screen_.y > 1.5f ? SIZE_16_9 : SIZE_4_3;
}

void ScreenRatioHelper::Describe(engine::Fields& f) {
    f("IngameCamera", IngameCamera)("SIZE_16_9", SIZE_16_9)("SIZE_4_3", SIZE_4_3);
}

}  // namespace Kazven::Utils
