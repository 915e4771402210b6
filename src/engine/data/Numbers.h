#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

// Without the blanks around it, also without the full-width ones of Asian keyboards.
std::string_view Trimmed(std::string_view text);
// The parts between the separators. An empty text has none.
std::vector<std::string> Split(std::string_view text, char separator);

// The number that a text holds as a whole, in decimal digits; blanks around it and a plus sign are allowed.
// Nothing for other texts and for numbers out of range. For int32_t, int64_t, float and double; the last two
// read "Infinity", which is how such a value is written.
template <class Number>
std::optional<Number> ParseNumber(std::string_view text);

}  // namespace engine
