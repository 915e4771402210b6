#pragma once

#include <cmath>
#include <vector>

#include "engine/math/Vec.h"

// Angles, curves and digits. Angles are in degrees unless named otherwise.
namespace Kazven::KZMath {

inline engine::Vec2 RadianToVector2(float radian) { return {std::cos(radian), std::sin(radian)}; }
inline engine::Vec2 DegreeToVector2(float degree) {
    return RadianToVector2(degree * engine::DegreesToRadians);
}
// The other way round; 0 for no direction.
inline float Heading(engine::Vec2 direction) {
    return std::atan2(direction.y, direction.x) / engine::DegreesToRadians;
}
inline engine::Vec3 RadianToVector3(float radian) { return {0, std::sin(radian), std::cos(radian)}; }
inline engine::Vec3 DegreeToVector3(float degree) {
    return RadianToVector3(degree * engine::DegreesToRadians);
}

// The turn from straight up to the direction from → to: 0 up, 90 to the left, 270 to the right.
float CalculateAngle(engine::Vec3 from, engine::Vec3 to);

engine::Vec2 Bezier2(engine::Vec2 a, engine::Vec2 b, engine::Vec2 c, float t);
// `t` beyond 0 to 1 goes on along the curve.
engine::Vec3 GetPointOnBezier3Curve(engine::Vec3 p0, engine::Vec3 p1, engine::Vec3 p2, engine::Vec3 p3,
                                    float t);
engine::Vec2 GetPointFromDistance(engine::Vec2 org, float dir, float dist);

// How many whole numbers lie between two values.
int GetIntegerGap(float a, float b);
float Interpolate(float start, float end, int curr, int max);
int GetDigitCount(int num);
// The values of the decimal places, ones first: 123 gives 3, 20, 100.
std::vector<int> GetDigit(int num);
// To that many decimals, halves to even. Single precision is rounded as it reads in double precision.
double Round(double value, int decimals);
inline float Round(float value, int decimals) {
    return static_cast<float>(Round(static_cast<double>(value), decimals));
}
inline double Lerp(double a, double b, float t) { return a + (b - a) * std::fmin(std::fmax(t, 0.0f), 1.0f); }

}  // namespace Kazven::KZMath
