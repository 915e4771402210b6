/*
 * Does the geometry of convex shapes: their bounds, the area they sweep, whether two overlap and
 * where a ray enters one. The tests work on the edges between the points, and a circle counts as
 * one edge of no length, so circles, capsules and polygons share the same code. Overlap leaves the
 * radius out of the edges and allows for it in the distance between them. Points may run either
 * way around.
 */
#include "engine/world/Shape.h"

#include <algorithm>
#include <cmath>
#include <span>

namespace engine {

namespace {

float Cross(Vec2 a, Vec2 b) { return a.x * b.y - a.y * b.x; }

size_t EdgeCount(const Shape& shape) { return shape.count < 3 ? 1 : shape.count; }
struct Edge {
    Vec2 from, to;
};
Edge EdgeOf(const Shape& shape, size_t index) {
    return {shape.points[index], shape.points[index + 1 < shape.count ? index + 1 : 0]};
}

// Squares of distances.
float Between(Edge edge, Vec2 point) {
    // The nearest place on the edge, held between its ends: for (0, 0) to (4, 0) and the point (6,
    // 3) the share 1.5 becomes 1, which leaves (2, 3) and so 13.
    Vec2 way = edge.to - edge.from, to = point - edge.from;
    float length = way.Dot(way);
    float share = length > 0 ? std::clamp(to.Dot(way) / length, 0.0f, 1.0f) : 0;
    Vec2 apart = to - way * share;
    return apart.Dot(apart);
}
bool Cross(Edge a, Edge b) {
    Vec2 wayA = a.to - a.from, wayB = b.to - b.from;
    return Cross(wayA, b.from - a.from) * Cross(wayA, b.to - a.from) < 0 &&
           Cross(wayB, a.from - b.from) * Cross(wayB, a.to - b.from) < 0;
}
// Two edges that do not cross are nearest at an end of one of them, so four distances and the
// crossing decide.
bool AreWithin(float reach, Edge a, Edge b) {
    float square = reach * reach;
    return Between(a, b.from) <= square || Between(a, b.to) <= square || Between(b, a.from) <= square ||
           Between(b, a.to) <= square || Cross(a, b);
}

// Inside the polygon itself; a flat one holds nothing.
bool Holds(const Shape& shape, Vec2 point) {
    if (shape.count < 3) return false;
    int left = 0, right = 0;
    for (size_t i = 0; i < shape.count; ++i) {
        Edge edge = EdgeOf(shape, i);
        float side = Cross(edge.to - edge.from, point - edge.from);
        left += side > 0;
        right += side < 0;
    }
    // The point must lie on the same side of every edge, whichever side that is; on an edge's line
    // it is not held.
    return (left == 0) != (right == 0) && left + right == static_cast<int>(shape.count);
}

// The points' hull, in order around.
Shape HullOf(std::span<Vec2> points, float radius) {
    std::ranges::sort(points, [](Vec2 a, Vec2 b) { return a.x != b.x ? a.x < b.x : a.y < b.y; });
    std::array<Vec2, Shape::Most + 1> hull;
    size_t count = 0;
    auto add = [&](Vec2 point, size_t base) {
        // Also drops repeated points and those on a straight line: of the eight points of a unit
        // square swept by (2, 0) four remain.
        while (count >= base + 2 && Cross(hull[count - 1] - hull[count - 2], point - hull[count - 1]) <= 0)
            --count;
        hull[count++] = point;
    };
    for (Vec2 point : points) add(point, 0);
    size_t lower = count - 1;
    for (size_t i = points.size() - 1; i-- > 0;) add(points[i], lower);
    Shape shape;
    shape.count = std::max<size_t>(count - 1, 1);
    std::copy_n(hull.begin(), shape.count, shape.points.begin());
    shape.radius = radius;
    return shape;
}

}  // namespace

Rect Shape::Bounds() const {
    Rect box = Rect::Around({points.data(), count});
    Vec2 around{radius, radius};
    return {box.position - around, box.size + around * 2};
}

Shape Shape::Swept(Vec2 way) const {
    Shape swept = *this;
    if (count == 1) {
        swept.points[1] = points[0] + way;
        swept.count = 2;
        return swept;
    }
    // Holds the points twice, so the shape may have at most four.
    std::array<Vec2, Most> all;
    for (size_t i = 0; i < count; ++i) {
        all[i] = points[i];
        all[count + i] = points[i] + way;
    }
    return HullOf({all.data(), count * 2}, radius);
}

bool Overlap(const Shape& a, const Shape& b) {
    float reach = a.radius + b.radius;
    for (size_t i = 0; i < EdgeCount(a); ++i)
        for (size_t j = 0; j < EdgeCount(b); ++j)
            if (AreWithin(reach, EdgeOf(a, i), EdgeOf(b, j))) return true;
    // With no edges in reach, the shapes are either apart or one lies wholly inside the other, so
    // one point of each is enough.
    return Holds(a, b.points[0]) || Holds(b, a.points[0]);
}

std::optional<ShapeHit> Enter(const Shape& shape, Vec2 origin, Vec2 direction, float length) {
    Shape point;
    point.points[0] = origin;
    point.count = 1;
    if (Overlap(point, shape)) return {};

    // The first piece of the outline that the ray meets: circles around the points, and the edges moved
    // outwards.
    std::optional<ShapeHit> nearest;
    auto meet = [&](float distance, Vec2 normal) {
        if (distance >= 0 && distance <= length && (!nearest || distance < nearest->distance))
            nearest = {distance, normal};
    };
    for (size_t i = 0; i < shape.count && shape.radius > 0; ++i) {
        Vec2 from = origin - shape.points[i];
        float half = from.Dot(direction), rest = half * half - from.Dot(from) + shape.radius * shape.radius;
        if (rest < 0) continue;
        // The smaller root is the entry: radius 1 around (5, 0), met from (0, 0) to the right,
        // gives half -5, rest 1 and distance 4.
        float distance = -half - std::sqrt(rest);
        meet(distance, (from + direction * distance) / shape.radius);
    }
    for (size_t i = 0; i < EdgeCount(shape) && shape.count > 1; ++i) {
        Edge edge = EdgeOf(shape, i);
        Vec2 way = edge.to - edge.from;
        float turn = Cross(direction, way);
        if (turn == 0) continue;
        Vec2 normal = Vec2{way.y, -way.x}.Normalized();
        // Picks the side that faces the ray; a capsule's single edge stands for both of its sides.
        if (normal.Dot(direction) > 0) normal = -normal;
        Vec2 to = edge.from + normal * shape.radius - origin;
        // An edge from (5, -1) to (5, 1) without radius, met from (0, 0) to the right, gives turn
        // 2, share 0.5 and distance 5.
        float share = Cross(to, direction) / turn;
        if (share >= 0 && share <= 1) meet(Cross(to, way) / turn, normal);
    }
    return nearest;
}

}  // namespace engine
