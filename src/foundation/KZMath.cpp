#include "foundation/KZMath.h"

namespace Kazven::KZMath {

using engine::Vec2;
using engine::Vec3;

float CalculateAngle(Vec3 from, Vec3 to) {
    Vec3 direction = to - from;
    float degrees = std::atan2(-direction.x, direction.y) / engine::DegreesToRadians;
    return degrees < 0 ? degrees + 360 : degrees;
}

Vec2 Bezier2(Vec2 a, Vec2 b, Vec2 c, float t) {
    t = std::fmin(std::fmax(t, 0.0f), 1.0f);
    return engine::Lerp(engine::Lerp(a, b, t), engine::Lerp(b, c, t), t);
}

Vec3 GetPointOnBezier3Curve(Vec3 p0, Vec3 p1, Vec3 p2, Vec3 p3, float t) {
    float u = 1 - t;
    return p0 * (u * u * u) + p1 * (3 * u * u * t) + p2 * (3 * u * t * t) + p3 * (t * t * t);
}

Vec2 GetPointFromDistance(Vec2 org, float dir, float dist) {
    return org + DegreeToVector2(dir < 0 ? dir + 360 : dir) * dist;
}

int GetIntegerGap(float a, float b) {
    auto gap = static_cast<int>(std::floor(a) - std::floor(b));
    if (static_cast<float>(std::abs(gap)) >= std::fabs(a - b)) return gap;
    return static_cast<int>(std::floor(a - b));
}

float Interpolate(float start, float end, int curr, int max) {
    if (curr > max) return end;
    if (curr < 1) return start;
    return start + (end - start) * static_cast<float>(curr) / static_cast<float>(max);
}

int GetDigitCount(int num) {
    int count = 1;
    while (num /= 10) ++count;
    return count;
}

std::vector<int> GetDigit(int num) {
    std::vector<int> places;
    int place = 1;
    for (int left = num; left != 0 || places.empty(); left /= 10) {
        places.push_back(left % 10 * place);
        if (left / 10 != 0) place *= 10;
    }
    return places;
}

double Round(double value, int decimals) {
    double scale = std::pow(10.0, decimals);
    return std::nearbyint(value * scale) / scale;
}

}  // namespace Kazven::KZMath
