#include "engine/math/Color.h"

#include <array>
#include <charconv>
#include <cstdint>
#include <utility>

namespace engine {

std::optional<Color> Color::Parse(std::string_view text) {
    static constexpr std::array<std::pair<std::string_view, Color>, 12> Names{{
        {"white", {1, 1, 1, 1}},
        {"black", {0, 0, 0, 1}},
        {"red", {1, 0, 0, 1}},
        {"green", {0, 0.5f, 0, 1}},
        {"blue", {0, 0, 1, 1}},
        {"yellow", {1, 1, 0, 1}},
        {"orange", {1, 0.65f, 0, 1}},
        {"cyan", {0, 1, 1, 1}},
        {"magenta", {1, 0, 1, 1}},
        {"grey", {0.5f, 0.5f, 0.5f, 1}},
        {"gray", {0.5f, 0.5f, 0.5f, 1}},
        {"clear", {0, 0, 0, 0}},
    }};
    for (const auto& [name, color] : Names)
        if (name == text) return color;

    if (text.starts_with('#')) text.remove_prefix(1);
    if (text.size() != 6 && text.size() != 8) return std::nullopt;
    uint32_t bits = 0;
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), bits, 16);
    if (error != std::errc() || end != text.data() + text.size()) return std::nullopt;
    if (text.size() == 6) bits = bits << 8 | 0xFF;
    return Color{(bits >> 24 & 0xFF) / 255.0f, (bits >> 16 & 0xFF) / 255.0f, (bits >> 8 & 0xFF) / 255.0f,
                 (bits & 0xFF) / 255.0f};
}

}  // namespace engine
