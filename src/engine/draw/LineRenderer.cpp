#include "engine/draw/LineRenderer.h"

#include <array>

#include "engine/templates/Fields.h"

namespace engine {

ENGINE_COMPONENT(LineRenderer);

void LineRenderer::Describe(Fields& f) {
    Renderer::Describe(f);
    f("Points", Points)("InWorld", InWorld)("StartWidth", StartWidth)("EndWidth", EndWidth)(
        "StartColor", StartColor)("EndColor", EndColor)("Picture", Picture)("Repeats", Repeats)(
        "Offset", Offset)("Light", Light);
}

void LineRenderer::Draw(Painter& painter, const Affine& toScreen, Color tint) {
    float length = 0;
    for (size_t i = 1; i < Points.size(); ++i) length += Distance(Points[i - 1], Points[i]);
    if (length <= 0) return;
    Affine place = InWorld ? toScreen : toScreen * GetTransform().ToWorld();

    // Cut where a point lies and where the picture begins anew.
    float repeats = Picture ? std::max(Repeats, 0.01f) : 1;
    float offset = Offset - std::floor(Offset);
    float done = 0;
    for (size_t i = 1; i < Points.size(); ++i) {
        Vec2 from = Points[i - 1], to = Points[i];
        float part = Distance(from, to);
        if (part <= 0) continue;
        Vec2 way = (to - from) / part, side{-way.y, way.x};
        for (float at = 0; at < part;) {
            float begin = (done + at) / length;  // share of the whole line
            float picture = begin * repeats + offset;
            picture -= std::floor(picture);
            float next = std::min(part, at + std::max((1 - picture) / repeats * length, length * 1e-4f));
            float end = (done + next) / length;
            float pictureEnd = std::min(picture + (end - begin) * repeats, 1.0f);
            Vec2 a = from + way * at, b = from + way * next;
            Vec2 halfA = side * (Lerp(StartWidth, EndWidth, begin) / 2),
                 halfB = side * (Lerp(StartWidth, EndWidth, end) / 2);
            Color colorA = Lerp(StartColor, EndColor, begin) * tint,
                  colorB = Lerp(StartColor, EndColor, end) * tint;
            std::array<Painter::Corner, 4> corners{{{a + halfA, {picture, 1}, colorA},
                                                    {b + halfB, {pictureEnd, 1}, colorB},
                                                    {b - halfB, {pictureEnd, 0}, colorB},
                                                    {a - halfA, {picture, 0}, colorA}}};
            painter.Area(place, corners, Picture, Light);
            at = next;
        }
        done += part;
    }
}

}  // namespace engine
