/*
 * Computes world values by walking up the parents, and sets them by undoing what the parents do
 * and storing a local value. The setters read the parents as they are at that moment, so a new
 * parent must be linked before they are called.
 */
#include "engine/objects/Transform.h"

#include "engine/objects/SceneObject.h"

namespace engine {

namespace {

// Many objects only hold others together: they stand at the origin, as they are.
bool ChangesNothing(const Affine& map) {
    return map.a == 1 && map.b == 0 && map.c == 0 && map.d == 1 && map.tx == 0 && map.ty == 0;
}

}  // namespace

Transform* Transform::Parent() const {
    SceneObject* parent = owner_.Parent();
    return parent ? &parent->GetTransform() : nullptr;
}

// Most are plain ones: they need not be asked.
Vec3 Transform::Place() const { return owner_.GetRect() ? LocalPosition() : position_; }

Affine Transform::ToParent() const { return Affine::Of(Place().XY(), right_, Stretch()); }

Affine Transform::ToWorld() const {
    Affine all = ToParent();
    // A parent's map goes on the left, so that it applies after those below it.
    for (Transform* above = Parent(); above; above = above->Parent())
        if (Affine toParent = above->ToParent(); !ChangesNothing(toParent)) all = toParent * all;
    return all;
}

// Carries a single point upwards instead of joining maps. Depth is only added up; neither rotation
// nor scale touches it.
Vec3 Transform::Position() const {
    Vec3 place = Place();
    for (Transform* above = Parent(); above; above = above->Parent()) {
        Vec3 at = above->Place();
        Affine toParent = Affine::Of(at.XY(), above->right_, above->Stretch());
        place = {toParent.Point(place.XY()), place.z + at.z};
    }
    return place;
}

void Transform::SetPosition(Vec3 world) {
    Transform* parent = Parent();
    if (!parent) return SetLocalPosition(world);
    float depth = 0;
    for (Transform* above = parent; above; above = above->Parent()) depth += above->Place().z;
    // With parents at depths 2 and 3, a world depth of 10 is stored as 5.
    SetLocalPosition({parent->ToWorld().Inverse().Point(world.XY()), world.z - depth});
}

float Transform::Rotation() const {
    Transform* parent = Parent();
    return parent ? parent->Rotation() + rotation_ : rotation_;
}

// 30 degrees in the world below a parent turned by 90 are stored as -60.
void Transform::SetRotation(float degrees) {
    Transform* parent = Parent();
    SetLocalRotation(parent ? degrees - parent->Rotation() : degrees);
}

Vec2 Transform::LossyScale() const {
    Vec2 scale = Stretch();
    for (Transform* above = Parent(); above; above = above->Parent()) scale = scale * above->Stretch();
    return scale;
}

void Transform::SetLossyScale(Vec2 scale) {
    Vec2 above = Parent() ? Parent()->LossyScale() * unit_ : Vec2{unit_, unit_};
    // Below a scale of 2 and with a unit of 0.25, a world scale of 3 is stored as 6. Where the
    // divisor is zero no value would fit, and 1 is taken.
    scale_ = {above.x != 0 ? scale.x / above.x : 1, above.y != 0 ? scale.y / above.y : 1, scale_.z};
}

void Transform::CopyFrom(const Transform& other) {
    position_ = other.position_;
    rotation_ = other.rotation_;
    // Must go along with rotation_, since SetLocalRotation renews it only when the angle differs.
    right_ = other.right_;
    scale_ = other.scale_;
    unit_ = other.unit_;
}

}  // namespace engine
