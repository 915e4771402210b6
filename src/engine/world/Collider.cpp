/*
 * Turns the sizes of circle, capsule and box colliders into a Shape in world coordinates, and
 * enters the colliders in the FlatWorld while they are enabled. Shapes are worked out anew from
 * the transform at each question, so nothing has to be refreshed after a move. MakeShape is where
 * the object's scale and turn come in.
 */
#include "engine/world/Collider.h"

#include <algorithm>
#include <cmath>

#include "engine/objects/SceneObject.h"
#include "engine/templates/Fields.h"
#include "engine/world/FlatWorld.h"

namespace engine {

ENGINE_COMPONENT(CircleCollider);
ENGINE_COMPONENT(CapsuleCollider);
ENGINE_COMPONENT(BoxCollider);

Shape Collider::WorldShape() const { return MakeShape(GetTransform().ToWorld()); }
Rect Collider::Bounds() const { return WorldShape().Bounds(); }
Vec2 Collider::ClosestPoint(Vec2 place) const {
    Rect bounds = Bounds();
    return {std::clamp(place.x, bounds.Min().x, bounds.Max().x),
            std::clamp(place.y, bounds.Min().y, bounds.Max().y)};
}

void Collider::Describe(Fields& f) { f("Trigger", Trigger); }
void Collider::OnEnable() { Get<FlatWorld>().Add(*this); }
void Collider::OnDisable() { Get<FlatWorld>().Remove(*this); }

void CircleCollider::Describe(Fields& f) {
    Collider::Describe(f);
    f("Radius", Radius)("Center", Center);
}
Shape CircleCollider::MakeShape(const Affine& toWorld) const {
    // A Shape has a single radius, so under uneven scale the longer axis counts: radius 0.5 scaled
    // by 2 and 1 becomes 1.
    float scale = std::max(Vec2{toWorld.a, toWorld.b}.Length(), Vec2{toWorld.c, toWorld.d}.Length());
    return {{toWorld.Point(Center)}, 1, Radius * scale};
}

void CapsuleCollider::Describe(Fields& f) {
    Collider::Describe(f);
    f("Radius", Radius)("Height", Height)("Center", Center)("Axis", Axis);
}
Shape CapsuleCollider::MakeShape(const Affine& toWorld) const {
    float width = Vec2{toWorld.a, toWorld.b}.Length(), height = Vec2{toWorld.c, toWorld.d}.Length();
    // Height includes the round ends: height 3 and radius 0.5 put the two points 1 away from the
    // centre.
    float half = Height / 2 - Radius;
    if (Axis == CapsuleAxis::End || half <= 0)
        return {{toWorld.Point(Center)}, 1, Radius * std::max(width, height)};
    bool along = Axis == CapsuleAxis::Along;
    Vec2 end = along ? Vec2{half, 0} : Vec2{0, half};
    // The matrix scales the line; the radius takes the scale of the axis across it.
    return {{toWorld.Point(Center - end), toWorld.Point(Center + end)}, 2, Radius * (along ? height : width)};
}

void BoxCollider::Describe(Fields& f) {
    Collider::Describe(f);
    f("Size", Size)("Center", Center);
}
Shape BoxCollider::MakeShape(const Affine& toWorld) const {
    Vec2 half = Size / 2;
    // In order around, as the edges of a Shape join neighbouring points.
    return {{toWorld.Point(Center - half), toWorld.Point(Center + Vec2{half.x, -half.y}),
             toWorld.Point(Center + half), toWorld.Point(Center + Vec2{-half.x, half.y})},
            4,
            0};
}

}  // namespace engine
