#include "engine/ui/Cutout.h"

#include "engine/draw/Painter.h"
#include "engine/objects/SceneObject.h"
#include "engine/templates/Fields.h"
#include "engine/ui/RectTransform.h"

namespace engine {

ENGINE_COMPONENT(Cutout);

void Cutout::Describe(Fields& f) {
    Graphic::Describe(f);
    f("Hole", Hole)("Margin", Margin);
}

Rect Cutout::HoleRect() const {
    if (!Hole || !Hole->GetRect() || !Hole->IsActive()) return {};
    Rect world = Hole->GetRect()->WorldRect();
    Vec2 margin{Margin, Margin};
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
        if (high.x > low.x && high.y > low.y) painter.Box(place, {low, high - low}, color);
    };
    box(all.Min(), {all.Max().x, hole.Min().y});
    box({all.Min().x, hole.Max().y}, all.Max());
    box({all.Min().x, hole.Min().y}, {hole.Min().x, hole.Max().y});
    box({hole.Max().x, hole.Min().y}, {all.Max().x, hole.Max().y});
}

}  // namespace engine
