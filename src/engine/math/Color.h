#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace engine {

// Red, green, blue and opacity from 0 to 1.
struct Color {
    float r = 1, g = 1, b = 1, a = 1;

    constexpr bool operator==(const Color&) const = default;
    constexpr Color operator*(Color o) const { return {r * o.r, g * o.g, b * o.b, a * o.a}; }
    constexpr Color WithAlpha(float alpha) const { return {r, g, b, alpha}; }

    // Reads "RRGGBB" or "RRGGBBAA", with or without "#", and the names white, black, red, green, blue,
    // yellow, orange, cyan, magenta, grey, clear.
    static std::optional<Color> Parse(std::string_view text);
};

inline Color Lerp(Color a, Color b, float t) {
    return {a.r + (b.r - a.r) * t, a.g + (b.g - a.g) * t, a.b + (b.b - a.b) * t, a.a + (b.a - a.a) * t};
}

}  // namespace engine
