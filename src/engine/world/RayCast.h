#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/math/Vec.h"

namespace engine {

class Collider;

struct RayHit {
    Vec2 Point;
    Vec2 Normal;  // of the surface, against the ray
    float Distance;
    Collider* Struck;
};

// The nearest solid collider that a ray meets, on objects of the named layers. What the ray begins inside of
// does not stop it.
std::optional<RayHit> CastRay(Vec2 origin, Vec2 direction, float length,
                              const std::vector<std::string>& layers);

// All colliders at a place, triggers as well; those that stand lower, and so in front, come first.
std::vector<Collider*> CollidersAt(Vec2 place);

}  // namespace engine
