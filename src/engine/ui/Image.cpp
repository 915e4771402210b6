/*
 * Draws a picture, or a plain box without one, into the widget's rectangle. Draw fits the box to
 * the picture's shape and adds the shadow, then Paint chooses between tiles, a whole picture and a
 * panel.
 */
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
        "Grey", Grey)("FlashColor", FlashColor)("FlashPhase", FlashPhase)("Cover", Cover)("Light", Light)(
        "Shadow", Shadow)("ShadowDrop", ShadowDrop)("Offset", Offset);
}

Vec2 Image::PreferredSize(float) const {
    if (!Picture) return {-1, -1};
    // A panel shrinks down to its corners, and only the way that it grows.
    const SpriteData::Insets& border = Picture->border;
    // Each direction is decided by itself: insets of 20 left and right, none above or below, and a
    // picture 50 high give 40 × 50.
    float width = border.left + border.right, height = border.top + border.bottom;
    return {width > 0 ? width : Picture->size.x, height > 0 ? height : Picture->size.y};
}
void Image::SetNativeSize() {
    if (Picture && GetRect()) GetRect()->SetSize(Picture->size);
}

void Image::Draw(Painter& painter, const Affine& place, engine::Color tint) {
    Rect box = GetRect()->LocalRect();
    engine::Color color = Color * tint;
    if (color.a <= 0 || box.size.x <= 0 || box.size.y <= 0) return;
    if (!Picture) return painter.Box(place, box, color);
    if ((KeepAspect || Cover) && Picture->size.x > 0 && Picture->size.y > 0) {
        auto [narrow, wide] = std::minmax({box.size.x / Picture->size.x, box.size.y / Picture->size.y});
        // For a box of 200 × 100 and a square picture of 100, KeepAspect takes scale 1 and Cover
        // takes 2, giving 200 × 200. Cover wins when both are set.
        float scale = Cover ? wide : narrow;
        Vec2 size = Picture->size * scale;
        // The pivot shares out the space left over. With Cover that space is negative, so the
        // picture stands out instead.
        box = {box.position + (box.size - size) * GetRect()->Pivot(), size};
    }
    if (Shadow.a > 0) {
        Rect below{box.position - Vec2{0, box.size.y * ShadowDrop}, box.size};
        // The shadow is painted first to lie beneath, with a flash phase of 1 so that only its own
        // colour shows.
        Paint(painter, place, below, {color, 0, Shadow, 1, 0});
    }
    Paint(painter, place, box, {color, Grey, FlashColor, FlashPhase, Light});
}

void Image::Paint(Painter& painter, const Affine& place, Rect box, const PictureLook& look) const {
    bool hasInsets = Picture->border != SpriteData::Insets();
    if (Kind == ImageKind::Tiles) return painter.Tiles(place, box, Picture, Offset, look);
    if (Kind == ImageKind::Whole || (Kind == ImageKind::Auto && !hasInsets))
        return painter.Picture(place, box, Picture, look, Fill, FillAmount);
    // A bar that fills keeps its round ends.
    Vec2 part = box.size * std::clamp(FillAmount, 0.0f, 1.0f);
    if (Fill == FillKind::Left) box.position.x += box.size.x - part.x;
    if (Fill == FillKind::Down) box.position.y += box.size.y - part.y;
    if (Fill == FillKind::Right || Fill == FillKind::Left) box.size.x = part.x;
    if (Fill == FillKind::Up || Fill == FillKind::Down) box.size.y = part.y;
    // An amount of 0 leaves no box, and nothing is drawn.
    if (box.size.x > 0 && box.size.y > 0) painter.Panel(place, box, Picture, look);
}

}  // namespace engine
