/*
 * Holds rank colours as engine values and chat and number colours as rich text, where {0} marks
 * the place of the value to be filled in.
 */
#pragma once

#include <string_view>

#include "engine/math/Color.h"

namespace Kazven::ConstColor {

// Channels run from 0 to 1: 245 of 255 gives 0.960784.
inline constexpr engine::Color COLOR_RANK_EX{0.960784f, 0.513726f, 0.011765f};
inline constexpr engine::Color COLOR_RANK_SSS{0.7764f, 0.3882f, 1};
inline constexpr engine::Color COLOR_RANK_SS{1, 0.7058f, 0};
// S follows SSS, so a new colour for SSS changes both.
inline constexpr engine::Color COLOR_RANK_S = COLOR_RANK_SSS;
inline constexpr engine::Color COLOR_RANK_A{0.1647f, 0.5764f, 1};
inline constexpr engine::Color COLOR_RANK_B{0.1411f, 0.6862f, 0.2941f};
inline constexpr engine::Color COLOR_RANK_C{0.6823f, 0.6823f, 0.6823f};

inline constexpr std::string_view COLOR_CHAT_RANKING_NORMAL = "<color=#989898>{0}</color>";
inline constexpr std::string_view COLOR_CHAT_RANKING_TOPTEN = "<color=#84FF00>{0}</color>";
inline constexpr std::string_view COLOR_CHAT_RANKING_1 = "<color=red>{0}</color>";
inline constexpr std::string_view COLOR_CHAT_RANKING_2 = "<color=#F140FF>{0}</color>";
inline constexpr std::string_view COLOR_CHAT_RANKING_3 = "<color=#00C0FF>{0}</color>";

// A bare colour without tag or placeholder, unlike its neighbours; whoever uses it must supply the
// tag.
inline constexpr std::string_view RICH_HEX_VALUE_GREEN = "#067802";
inline constexpr std::string_view RFORMAT_VALUE = "<color=#EF6C0B>{0}</color>";
inline constexpr std::string_view RFORMAT_P_VALUE = "<color=#EF6C0B>{0:P2}</color>";
inline constexpr std::string_view RFORMAT_N_VALUE = "<color=#EF6C0B>{0:#,#0}</color>";

}  // namespace Kazven::ConstColor
