#pragma once

#include "engine/math/Vec.h"

namespace engine {

class SceneObject;

// Where an object is: relative to its parent ("local") and in the world. World values are computed when asked
// for, so they are right the moment after any change. Rotation is in degrees, counter-clockwise.
class Transform {
public:
    explicit Transform(SceneObject& owner) : owner_(owner) {}
    virtual ~Transform() = default;

    SceneObject& Owner() const { return owner_; }
    Transform* Parent() const;

    // A widget's place follows from its anchors; a plain object has the one it was given.
    virtual Vec3 LocalPosition() const { return position_; }
    virtual void SetLocalPosition(Vec3 position) { position_ = position; }
    float LocalRotation() const { return rotation_; }
    void SetLocalRotation(float degrees) {
        if (rotation_ != degrees) right_ = DirectionOf(degrees);
        rotation_ = degrees;
    }
    Vec3 LocalScale() const { return scale_; }
    void SetLocalScale(Vec3 scale) { scale_ = scale; }

    Vec3 Position() const;
    void SetPosition(Vec3 world);
    float Rotation() const;
    void SetRotation(float degrees);
    // Scale in the world; exact while nothing above is both turned and stretched.
    Vec2 LossyScale() const;
    void SetLossyScale(Vec2 scale);
    // What one own unit measures in the parent's, without the scale: widgets in the world have small ones.
    void SetUnit(float size) { unit_ = size; }

    Affine ToParent() const;
    Affine ToWorld() const;
    Vec2 WorldPoint(Vec2 local) const { return ToWorld().Point(local); }
    Vec2 LocalPoint(Vec2 world) const { return ToWorld().Inverse().Point(world); }
    Vec2 Up() const { return ToWorld().Direction({0, 1}).Normalized(); }
    Vec2 Right() const { return ToWorld().Direction({1, 0}).Normalized(); }

    // Takes over the local values of another one.
    virtual void CopyFrom(const Transform& other);

private:
    Vec3 Place() const;  // the local position
    Vec2 Stretch() const { return scale_.XY() * unit_; }

    SceneObject& owner_;
    Vec3 position_;
    float rotation_ = 0;
    Vec2 right_{1, 0};  // its direction: places are asked for more often than it changes
    Vec3 scale_{1, 1, 1};
    float unit_ = 1;
};

}  // namespace engine
