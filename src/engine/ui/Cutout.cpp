/*
 * Draws a darkened rectangle around a hole and lets touches through that hole. The hole is worked
 * out anew from the other widget for each draw and each hit test, so both follow it when it moves.
 */
#include "engine/ui/Cutout.h"

#include <algorithm>
#include <cmath>

#include "engine/draw/Painter.h"
#include "engine/objects/SceneObject.h"
#include "engine/templates/Fields.h"
#include "engine/ui/RectTransform.h"

namespace engine {

ENGINE_COMPONENT(Cutout);

void Cutout::Describe(Fields& f) {
    Graphic::Describe(f);
    f("Hole", Hole)("Margin", Margin)("Corner", Corner);
}

Rect Cutout::HoleRect() const {
    // When the other widget is missing or hidden, the empty result makes Draw fill the whole
    // rectangle.
    if (!Hole || !Hole->GetRect() || !Hole->IsActive()) return {};
    Rect world = Hole->GetRect()->WorldRect();
    Vec2 margin{Margin, Margin};
    // The margin is added after the change to own coordinates, so it does not scale with the other
    // widget.
    Vec2 low = GetTransform().LocalPoint(world.Min()) - margin,
         high = GetTransform().LocalPoint(world.Max()) + margin;
    return {low, high - low};
}

bool Cutout::IsHit(Vec2 local) const { return Graphic::IsHit(local) && !HoleRect().Contains(local); }

void Cutout::Draw(Painter& painter, const Affine& place, engine::Color tint) {
    Rect all = GetRect()->LocalRect(), hole = HoleRect();
    engine::Color color = Color * tint;
    if (hole.size == Vec2()) return painter.Box(place, all, color);
    auto box = [&](Vec2 low, Vec2 high) {
        // A hole that reaches the edge or beyond leaves a strip without width or height, which is
        // left out.
        if (high.x > low.x && high.y > low.y) painter.Box(place, {low, high - low}, color);
    };
    // The strips below and above take the full width, those beside the hole only its height. They
    // must not overlap, or a translucent colour would be darker there.
    box(all.Min(), {all.Max().x, hole.Min().y});
    box({all.Min().x, hole.Max().y}, all.Max());
    box({all.Min().x, hole.Min().y}, {hole.Min().x, hole.Max().y});
    box({hole.Max().x, hole.Min().y}, {all.Max().x, hole.Max().y});
    for (Vec2 side : {Vec2{0, 0}, Vec2{1, 0}, Vec2{1, 1}, Vec2{0, 1}})
        RoundOff(painter, place, hole, side, color);
}

// Fills what a round corner leaves of the square one.
void Cutout::RoundOff(Painter& painter, const Affine& place, const Rect& hole, Vec2 side,
                      engine::Color color) const {
    constexpr int Steps = 6;
    // Half the hole's size is the limit, so the arcs of two corners cannot cross.
    float radius = std::min({Corner, hole.size.x / 2, hole.size.y / 2});
    Vec2 corner = hole.position + hole.size * side, inwards{1 - 2 * side.x, 1 - 2 * side.y};
    auto onArc = [&](int step) {
        float angle = 1.5707963f * static_cast<float>(step) / Steps;
        return corner + inwards * Vec2{1 - std::cos(angle), 1 - std::sin(angle)} * radius;
    };
    // A fan of thin triangles runs from the square corner to a quarter circle. Each is passed as
    // four points, with the corner given twice.
    for (int step = 0; step < Steps; ++step) {
        Vec2 from = onArc(step), to = onArc(step + 1);
        Painter::Corner piece[]{{corner, {}, color}, {from, {}, color}, {to, {}, color}, {corner, {}, color}};
        painter.Area(place, piece, {});
    }
}

}  // namespace engine
