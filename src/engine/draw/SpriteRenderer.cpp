#include "engine/draw/SpriteRenderer.h"

#include "engine/templates/Fields.h"

namespace engine {

ENGINE_COMPONENT(SpriteRenderer);
ENGINE_COMPONENT(TiledSprite);

void SpriteRenderer::Describe(Fields& f) {
    Renderer::Describe(f);
    f("Picture", Picture)("Color", Color)("FlipX", FlipX)("FlipY", FlipY)("Grey", Grey)(
        "FillColor", FillColor)("FillPhase", FillPhase)("Light", Light);
}

Vec2 SpriteRenderer::Size() const {
    if (!Picture) return {};
    Vec2 scale = GetTransform().LossyScale();
    return Picture->size / PixelsPerUnit * Vec2{std::abs(scale.x), std::abs(scale.y)};
}

void SpriteRenderer::Draw(Painter& painter, const Affine& toScreen, engine::Color tint) {
    if (!Picture) return;
    Affine place =
        toScreen * GetTransform().ToWorld() * Affine{FlipX ? -1.0f : 1.0f, 0, 0, FlipY ? -1.0f : 1.0f};
    Vec2 size = Picture->size / PixelsPerUnit;
    painter.Picture(place, {size * -0.5f, size}, Picture, {Color * tint, Grey, FillColor, FillPhase, Light});
}

void TiledSprite::Describe(Fields& f) {
    Renderer::Describe(f);
    f("Picture", Picture)("Color", Color)("Area", Area)("Offset", Offset);
}

void TiledSprite::Draw(Painter& painter, const Affine& toScreen, engine::Color tint) {
    Affine place = toScreen * GetTransform().ToWorld();
    if (!Picture) return painter.Box(place, {Area * -0.5f, Area}, Color * tint);
    // Tiles are measured in picture pixels.
    float unit = 1 / SpriteRenderer::PixelsPerUnit;
    Vec2 size = Area / unit;
    painter.Tiles(place * Affine{unit, 0, 0, unit}, {size * -0.5f, size}, Picture,
                  Offset * Picture->size * -1, {Color * tint});
}

}  // namespace engine
