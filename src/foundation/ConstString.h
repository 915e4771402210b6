#pragma once

#include <string_view>

namespace Kazven::ConstString {

#define ROW(Name, Served, Text) inline constexpr std::string_view Name = Text;
#include "foundation/ConstString.rows"
#undef ROW

// The text of that exact name; empty for others, and for the texts that are only meant for code.
std::string_view GetConstString(std::string_view key);

}  // namespace Kazven::ConstString
