#pragma once

#include <algorithm>
#include <cmath>
#include <span>

namespace engine {

struct Vec2 {
    float x = 0, y = 0;

    constexpr Vec2 operator+(Vec2 o) const { return {x + o.x, y + o.y}; }
    constexpr Vec2 operator-(Vec2 o) const { return {x - o.x, y - o.y}; }
    constexpr Vec2 operator-() const { return {-x, -y}; }
    constexpr Vec2 operator*(float f) const { return {x * f, y * f}; }
    constexpr Vec2 operator*(Vec2 o) const { return {x * o.x, y * o.y}; }
    constexpr Vec2 operator/(float f) const { return {x / f, y / f}; }
    constexpr Vec2& operator+=(Vec2 o) { return *this = *this + o; }
    constexpr Vec2& operator-=(Vec2 o) { return *this = *this - o; }
    constexpr Vec2& operator*=(float f) { return *this = *this * f; }
    constexpr bool operator==(const Vec2&) const = default;

    float Length() const { return std::sqrt(x * x + y * y); }
    constexpr float Dot(Vec2 o) const { return x * o.x + y * o.y; }
    // Length 1 in the same direction; a vector too short to have one gives (0, 0).
    Vec2 Normalized() const {
        float length = Length();
        return length > 1e-5f ? *this / length : Vec2{};
    }
};

// Places and scales of objects. Fights lie in the x-y plane; z is carried along and is 0 there.
struct Vec3 {
    float x = 0, y = 0, z = 0;

    constexpr Vec3() = default;
    constexpr Vec3(float x, float y, float z = 0) : x(x), y(y), z(z) {}
    constexpr Vec3(Vec2 v, float z = 0) : x(v.x), y(v.y), z(z) {}

    constexpr Vec2 XY() const { return {x, y}; }
    constexpr Vec3 operator+(Vec3 o) const { return {x + o.x, y + o.y, z + o.z}; }
    constexpr Vec3 operator-(Vec3 o) const { return {x - o.x, y - o.y, z - o.z}; }
    constexpr Vec3 operator-() const { return {-x, -y, -z}; }
    constexpr Vec3 operator*(float f) const { return {x * f, y * f, z * f}; }
    constexpr Vec3 operator/(float f) const { return {x / f, y / f, z / f}; }
    constexpr Vec3& operator+=(Vec3 o) { return *this = *this + o; }
    constexpr Vec3& operator-=(Vec3 o) { return *this = *this - o; }
    constexpr bool operator==(const Vec3&) const = default;

    float Length() const { return std::sqrt(x * x + y * y + z * z); }
    Vec3 Normalized() const {
        float length = Length();
        return length > 1e-5f ? *this / length : Vec3{};
    }
};

inline float Distance(Vec2 a, Vec2 b) { return (b - a).Length(); }
inline float Distance(Vec3 a, Vec3 b) { return (b - a).Length(); }

inline float Lerp(float a, float b, float t) { return a + (b - a) * t; }
inline Vec2 Lerp(Vec2 a, Vec2 b, float t) { return a + (b - a) * t; }
inline Vec3 Lerp(Vec3 a, Vec3 b, float t) { return a + (b - a) * t; }

constexpr float DegreesToRadians = 0.017453292f;
// Length 1, turned counter-clockwise from the x axis.
inline Vec2 DirectionOf(float degrees) {
    if (degrees == 0) return {1, 0};
    return {std::cos(degrees * DegreesToRadians), std::sin(degrees * DegreesToRadians)};
}

// An axis-aligned rectangle, y up: `position` is its lower left corner.
struct Rect {
    Vec2 position, size;

    constexpr Vec2 Min() const { return position; }
    constexpr Vec2 Max() const { return position + size; }
    constexpr Vec2 Center() const { return position + size * 0.5f; }
    constexpr bool Contains(Vec2 p) const {
        return p.x >= position.x && p.y >= position.y && p.x < position.x + size.x &&
               p.y < position.y + size.y;
    }
    constexpr bool operator==(const Rect&) const = default;

    // The smallest one that holds these points; there must be one.
    static constexpr Rect Around(std::span<const Vec2> points) {
        Vec2 low = points.front(), high = low;
        for (Vec2 point : points) {
            low = {std::min(low.x, point.x), std::min(low.y, point.y)};
            high = {std::max(high.x, point.x), std::max(high.y, point.y)};
        }
        return {low, high - low};
    }
};

// Maps points of one coordinate system into another: scale, then rotation, then translation.
struct Affine {
    float a = 1, b = 0, c = 0, d = 1;  // x' = a x + c y + tx, y' = b x + d y + ty
    float tx = 0, ty = 0;

    static Affine Of(Vec2 translation, float degrees, Vec2 scale) {
        return Of(translation, DirectionOf(degrees), scale);
    }
    // `right`: where the x axis points to, with length 1.
    static constexpr Affine Of(Vec2 translation, Vec2 right, Vec2 scale) {
        if (right == Vec2{1, 0}) return {scale.x, 0, 0, scale.y, translation.x, translation.y};
        return {right.x * scale.x, right.y * scale.x, -right.y * scale.y,
                right.x * scale.y, translation.x,     translation.y};
    }
    constexpr Vec2 Point(Vec2 p) const { return {a * p.x + c * p.y + tx, b * p.x + d * p.y + ty}; }
    // The rectangle around the corners of one.
    constexpr Rect Around(const Rect& rect) const {
        Vec2 low = rect.Min(), high = rect.Max();
        const Vec2 corners[]{Point(low), Point(high), Point({low.x, high.y}), Point({high.x, low.y})};
        return Rect::Around(corners);
    }
    constexpr Vec2 Direction(Vec2 v) const { return {a * v.x + c * v.y, b * v.x + d * v.y}; }
    // This mapping after `inner`.
    constexpr Affine operator*(const Affine& inner) const {
        return {a * inner.a + c * inner.b,        b * inner.a + d * inner.b,
                a * inner.c + c * inner.d,        b * inner.c + d * inner.d,
                a * inner.tx + c * inner.ty + tx, b * inner.tx + d * inner.ty + ty};
    }
    // A mapping that flattens everything has no inverse; it gives the identity.
    constexpr Affine Inverse() const {
        float det = a * d - b * c;
        if (det == 0) return {};
        float ia = d / det, ib = -b / det, ic = -c / det, id = a / det;
        return {ia, ib, ic, id, -(ia * tx + ic * ty), -(ib * tx + id * ty)};
    }
};

}  // namespace engine
