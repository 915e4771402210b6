#pragma once

#include <optional>

#include "engine/math/Vec.h"
#include "engine/objects/Component.h"

namespace engine {

// Moves its object in the fixed steps, before contacts are told. Nothing pushes and nothing falls. An object
// may as well be moved by its transform; colliders then cover the way between two steps, too.
class Body final : public Component {
public:
    Vec2 Velocity;              // world units a second
    float AngularVelocity = 0;  // degrees a second

    // Brings the object to that place in the world with the next fixed step.
    void MoveTo(Vec3 position) { target_ = position; }
    // The object is there at once and has touched nothing on the way.
    void Place(Vec3 position);
    // Ends every movement of the body.
    void Stop();

    void Describe(Fields& f) override;
    void OnEnable() override;
    void OnDisable() override;

private:
    friend class FlatWorld;
    void Move(float step);

    std::optional<Vec3> target_;
    size_t place_ = 0;  // in the world's list
};

}  // namespace engine
