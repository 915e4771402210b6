#include "engine/ui/Image.h"

#include <algorithm>

#include "engine/draw/Painter.h"
#include "engine/objects/SceneObject.h"
#include "engine/ui/RectTransform.h"

namespace engine {

ENGINE_COMPONENT(Image);

void Image::Describe(Fields& f) {
    Graphic::Describe(f);
    f("Picture", Picture)("Kind", Kind)("Fill", Fill)("FillAmount", FillAmount)("KeepAspect", KeepAspect)(
        "Grey", Grey)("FlashColor", FlashColor)("FlashPhase", FlashPhase)("Light", Light)("Offset", Offset);
}

Vec2 Image::PreferredSize(float) const { return Picture ? Picture->size : Vec2{-1, -1}; }
void Image::SetNativeSize() {
    if (Picture && GetRect()) GetRect()->SetSize(Picture->size);
}

void Image::Draw(Painter& painter, const Affine& place, engine::Color tint) {
    Rect box = GetRect()->LocalRect();
    engine::Color color = Color * tint;
    if (color.a <= 0 || box.size.x <= 0 || box.size.y <= 0) return;
    if (!Picture) return painter.Box(place, box, color);
    if (KeepAspect && Picture->size.x > 0 && Picture->size.y > 0) {
        float scale = std::min(box.size.x / Picture->size.x, box.size.y / Picture->size.y);
        Vec2 size = Picture->size * scale;
        box = {box.Center() - size * 0.5f, size};
    }
    PictureLook look{color, Grey, FlashColor, FlashPhase, Light};
    bool isPanel =
        Kind == ImageKind::Panel || (Kind == ImageKind::Auto && Picture->border != SpriteData::Insets());
    if (Kind == ImageKind::Tiles) return painter.Tiles(place, box, Picture, Offset, look);
    if (!isPanel) return painter.Picture(place, box, Picture, look, static_cast<FillKind>(Fill), FillAmount);
    // A bar that fills keeps its round ends.
    if (Fill == ImageFill::Right) box.size.x *= FillAmount;
    if (Fill == ImageFill::Up) box.size.y *= FillAmount;
    if (box.size.x > 0 && box.size.y > 0) painter.Panel(place, box, Picture, look);
}

}  // namespace engine
