#pragma once

#include <cstdint>
#include <vector>

#include "engine/data/Enum.h"
#include "engine/math/Vec.h"
#include "engine/objects/Component.h"
#include "engine/world/Shape.h"

namespace engine {

// The area of an object that others can meet. It follows the object's place, turn and scale.
//
// A solid collider can be met, and rays end at it. A trigger is told by OnTriggerEnter when it begins to
// overlap a solid one, also when the two passed each other so fast that they overlap in no step; whom it met
// first is told first. Triggers do not meet each other. While the two stay together nothing more is told. A
// collider that has been switched off and on, or that has grown, has forgotten whom it met: all that still
// overlap it are told anew with the next fixed step.
//
// Contacts are told after all bodies have moved. One is dropped when either side has been switched off or
// destroyed meanwhile, so a handler may do what it likes.
class Collider : public Component {
public:
    bool Trigger = false;

    // In the world, right the moment after any change.
    Shape WorldShape() const;
    Rect Bounds() const;
    // The point of the bounds that is nearest to `place`: where a hit shows.
    Vec2 ClosestPoint(Vec2 place) const;
    // The object has been put to another place and met nothing on the way there.
    void SkipWay() { isNew_ = true; }

    void Describe(Fields& f) override;
    void OnEnable() override;
    void OnDisable() override;

private:
    friend class FlatWorld;

    // The shape in the world; `toWorld` maps the object's own coordinates.
    virtual Shape MakeShape(const Affine& toWorld) const = 0;
    // Tells whether the collider has grown; the object's scale does not count.
    virtual float Extent() const = 0;

    std::vector<Collider*>* list_ = nullptr;  // of the world, while the collider is on
    size_t place_ = 0;                        // in that list
    // One number for each time between being switched on, or growing, and the next; 0 while it is off.
    uint64_t stay_ = 0;
    std::vector<uint64_t> inside_;     // of a trigger: the stays of those that it overlaps
    std::vector<Collider*> touching_;  // of a solid one
    Vec2 last_;                        // where the object was in the last step
    bool isNew_ = true;                // and has no last place yet
    float extent_ = 0;                 // in the last step
};

class CircleCollider final : public Collider {
public:
    float Radius = 0.5f;
    Vec2 Center;

    void Describe(Fields& f) override;

private:
    Shape MakeShape(const Affine& toWorld) const override;
    float Extent() const override { return Radius; }
};

// How a capsule lies: seen from its end, as a circle; across the way the object looks; along it.
ENGINE_ENUM(CapsuleAxis, End, Across, Along);

// A line with a radius around it. An object looks to its own right, so `Across` stands upright.
class CapsuleCollider final : public Collider {
public:
    float Radius = 0.5f;
    float Height = 1;  // from end to end; below twice the radius it is a circle
    Vec2 Center;
    CapsuleAxis Axis = CapsuleAxis::Across;

    void Describe(Fields& f) override;

private:
    Shape MakeShape(const Affine& toWorld) const override;
    float Extent() const override { return Radius + Height; }
};

class BoxCollider final : public Collider {
public:
    Vec2 Size{1, 1};
    Vec2 Center;

    void Describe(Fields& f) override;

private:
    Shape MakeShape(const Affine& toWorld) const override;
    float Extent() const override { return Size.x + Size.y; }
};

}  // namespace engine
