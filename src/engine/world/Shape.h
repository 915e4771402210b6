#pragma once

#include <array>
#include <cstddef>
#include <optional>

#include "engine/math/Vec.h"

namespace engine {

// A convex area of the flat world: the hull of a few points, grown by a radius. One point is a circle, two
// are a capsule, more a polygon in order around.
struct Shape {
    static constexpr size_t Most = 8;

    std::array<Vec2, Most> points;
    size_t count = 0;
    float radius = 0;

    Rect Bounds() const;
    // What the shape covers on a straight way.
    Shape Swept(Vec2 way) const;
};

bool Overlap(const Shape& a, const Shape& b);

struct ShapeHit {
    float distance;  // from the begin of the ray
    Vec2 normal;     // of the surface, against the ray
};
// Where a ray of that direction (length 1) enters the shape. Nothing when it begins inside or misses.
std::optional<ShapeHit> Enter(const Shape& shape, Vec2 origin, Vec2 direction, float length);

}  // namespace engine
