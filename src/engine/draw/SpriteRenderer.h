#pragma once

#include "engine/draw/Renderer.h"

namespace engine {

// A picture in the world, its middle at the object's place. 40 picture pixels are one world unit.
class SpriteRenderer final : public Renderer {
public:
    static constexpr float PixelsPerUnit = 40;

    Sprite Picture;
    engine::Color Color;
    bool FlipX = false, FlipY = false;
    float Grey = 0;
    engine::Color FillColor;  // flashes: FillPhase 1 shows the picture all in this colour
    float FillPhase = 0;
    float Light = 0;  // 1 adds the picture's light to what lies below

    // Extent in the world, with the object's scale.
    Vec2 Size() const;

    void Draw(Painter& painter, const Affine& toScreen, engine::Color tint) override;
    void Describe(Fields& f) override;
};

// A picture that repeats over an area and scrolls inside it.
class TiledSprite final : public Renderer {
public:
    Sprite Picture;  // without one, the area is filled with the colour
    engine::Color Color;
    Vec2 Area;    // world units
    Vec2 Offset;  // in pictures: 1 is one whole picture

    void Draw(Painter& painter, const Affine& toScreen, engine::Color tint) override;
    void Describe(Fields& f) override;
};

}  // namespace engine
