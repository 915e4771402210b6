#pragma once

#include "engine/data/Enum.h"
#include "engine/draw/Sprite.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Layout.h"

namespace engine {

struct PictureLook;

// How a picture fills its rectangle. Auto: as a panel when it has insets, else as a whole.
ENGINE_ENUM(ImageKind, Auto, Whole, Panel, Tiles);

class Image final : public Graphic, public LayoutContent {
public:
    Sprite Picture;  // without one, the rectangle is filled with the colour
    ImageKind Kind = ImageKind::Auto;
    FillKind Fill = FillKind::Whole;
    float FillAmount = 1;      // 0 to 1
    bool KeepAspect = false;   // the whole picture inside the rectangle, on the side of its pivot
    bool Cover = false;        // the picture's shape is kept, and it stands out on two sides; for backgrounds
    float Grey = 0;            // 1: without colour
    engine::Color FlashColor;  // FlashPhase 1 shows the picture all in this colour
    float FlashPhase = 0;
    engine::Color Shadow{0, 0, 0, 0};  // the picture once more below itself, a little lower
    float ShadowDrop = 0.04f;          // as a share of the height
    float Light = 0;                   // 1 adds the picture's light to what lies below
    Vec2 Offset;                       // of tiles, in reference pixels

    // Gives the rectangle the picture's own size.
    void SetNativeSize();

    void Draw(Painter& painter, const Affine& place, engine::Color tint) override;
    Vec2 PreferredSize(float width) const override;
    void Describe(Fields& f) override;

private:
    void Paint(Painter& painter, const Affine& place, Rect box, const PictureLook& look) const;
};

}  // namespace engine
