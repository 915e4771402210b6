/*
 * Sets the zoom of the canvas again when the device reports another screen size than the one last
 * adapted to.
 */
#include "foundation/screen/CanvasScalerHelper.h"

#include "engine/device/Device.h"
#include "engine/draw/Window.h"
#include "engine/ui/Canvas.h"

namespace Kazven::Utils {

ENGINE_COMPONENT(CanvasScalerHelper);

void CanvasScalerHelper::Update() {
    if (engine::Get<engine::Device>().Screen != screen_) Adapt();
}

void CanvasScalerHelper::Adapt() {
    constexpr engine::Vec2 Reference{1920, 1080};
    // Noted before the canvas is looked up, so a missing canvas is not searched for each frame.
    screen_ = engine::Get<engine::Device>().Screen;
    float ratio = screen_.x / screen_.y;
    // 2048 × 1536 goes by width, 1920 × 1080 by height.
    bool byWidth = ratio == 4.0f / 3 || ratio == 1.5f;
    engine::Vec2 units = engine::Get<engine::Window>().ScreenSize();
    if (auto* canvas = GetComponent<engine::Canvas>())
        canvas->SetZoom(byWidth ? units.x / Reference.x : units.y / Reference.y);
}

}  // namespace Kazven::Utils
