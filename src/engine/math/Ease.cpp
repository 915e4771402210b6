#include "engine/math/Ease.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace engine {

namespace {

constexpr float Pi = std::numbers::pi_v<float>;

float Quad(float t) { return t * t; }
float Cubic(float t) { return t * t * t; }
float Sine(float t) { return 1 - std::cos(t * Pi / 2); }
float Expo(float t) { return t <= 0 ? 0 : std::pow(2.0f, 10 * (t - 1)); }
float Circ(float t) { return 1 - std::sqrt(std::max(0.0f, 1 - t * t)); }
float Back(float t) {
    constexpr float Overshoot = 1.70158f;  // a tenth of the way
    return t * t * ((Overshoot + 1) * t - Overshoot);
}
float Elastic(float t) {
    constexpr float Period = 0.3f;
    return t <= 0 || t >= 1
               ? t
               : -std::pow(2.0f, 10 * (t - 1)) * std::sin((t - 1 - Period / 4) * 2 * Pi / Period);
}
// Seen from its end, a ball that falls and bounces lower each time.
float Bounce(float t) {
    struct Arc {
        float end, middle, height;  // in the time that the last arc ends at 2.75
    };
    constexpr Arc Arcs[] = {{1, 0, 0}, {2, 1.5f, 0.75f}, {2.5f, 2.25f, 0.9375f}, {2.75f, 2.625f, 0.984375f}};
    float time = std::clamp(1 - t, 0.0f, 1.0f) * 2.75f;
    const Arc& arc = *std::ranges::find_if(Arcs, [&](const Arc& each) { return time <= each.end; });
    return 1 - (arc.height + (time - arc.middle) * (time - arc.middle));
}

}  // namespace

float Eased(Ease ease, float share) {
    using Shape = float (*)(float);
    constexpr Shape Shapes[] = {Quad, Cubic, Sine, Expo, Circ, Back, Elastic, Bounce};
    if (ease == Ease::Linear) return share;
    int place = static_cast<int>(ease) - 1;  // each shape has its In, Out and InOut
    Shape shape = Shapes[place / 3];
    if (place % 3 == 0) return shape(share);
    if (place % 3 == 1) return 1 - shape(1 - share);
    return share < 0.5f ? shape(share * 2) / 2 : 1 - shape(2 - share * 2) / 2;
}

}  // namespace engine
