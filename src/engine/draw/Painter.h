#pragma once

#include <filesystem>
#include <span>

#include "engine/core/App.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/TextLayout.h"
#include "engine/math/Color.h"
#include "engine/math/Vec.h"
#include "engine/routines/Task.h"

namespace engine {

// How a picture is changed while it is drawn.
struct PictureLook {
    Color tint;      // multiplies
    float grey = 0;  // 0 as it is, 1 without colour
    Color flash{1, 1, 1, 1};
    float flashPhase = 0;  // 0 as it is, 1 all in the colour of `flash`
    float light = 0;       // 0 covers what lies below, 1 adds its light to it
};

// Draws one frame, in the order of the calls. Positions are what `place` maps to screen units: reference
// pixels from the middle of the screen, y up. The caller (a canvas, the battle camera) gives the mapping. In
// headless runs all calls do nothing.
class Painter final : public Service {
public:
    Painter();
    ~Painter() override;

    // The picture inside `box`; trimmed borders are taken into account.
    void Picture(const Affine& place, const Rect& box, const Sprite& sprite, const PictureLook& look = {},
                 FillKind fill = FillKind::Whole, float amount = 1);
    // Corners keep their size, edges stretch; the shadow lies outside `box`. A bar that is shorter than its
    // two ends is cut off on the right.
    void Panel(const Affine& place, const Rect& box, const Sprite& sprite, const PictureLook& look = {});
    // Repeats the picture over the box, moved by `offset` in reference pixels.
    void Tiles(const Affine& place, const Rect& box, const Sprite& sprite, Vec2 offset,
               const PictureLook& look = {});
    void Text(const Affine& place, const Rect& box, const TextLayout& layout, const TextStyle& style,
              size_t visible = static_cast<size_t>(-1), float alpha = 1);
    void Box(const Affine& place, const Rect& box, Color color);
    void Line(const Affine& place, Vec2 from, Vec2 to, float width, Color color);
    // Four corners with a colour each, in order around; `from` are points of the picture, (0, 0) its lower
    // left corner and (1, 1) its upper right one. Without a picture the area is plain.
    struct Corner {
        Vec2 at, from;
        Color color;
    };
    void Area(const Affine& place, std::span<const Corner, 4> corners, const Sprite& sprite, float light = 0);

    // What follows is drawn only inside the rectangle (screen units), until the clip is taken back. Clips
    // narrow.
    void PushClip(const Rect& screen);
    void PopClip();

    // The visible part of the world of screen units: 1920 × 1080 at the reference shape, wider or higher
    // otherwise.
    Vec2 ScreenSize() const;

    // Waits until all pictures that were found so far can be drawn without a stop: a frame, or longer in a
    // window, where they are read beside the game.
    Task<> PicturesAreRead();

    // Around all calls of a frame; for App::Draw.
    void BeginPicture();
    void EndPicture();
    void BeginFrame() override;

    // Writes what shows now as PNG: to have the present frame as it will be seen, await EndOfFrame before.
    // False in headless runs or when the file cannot be written.
    bool SavePicture(const std::filesystem::path& file);
    // What shows now at a place; black in headless runs.
    Color ColorAt(Vec2 screen);

private:
    struct Impl;
    std::unique_ptr<Impl> impl_;
};

}  // namespace engine
