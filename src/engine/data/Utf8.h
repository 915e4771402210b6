#pragma once

#include <string>
#include <string_view>

namespace engine {

// Broken sequences become U+FFFD, one for each broken byte.
std::u32string FromUtf8(std::string_view text);
std::string ToUtf8(std::u32string_view text);
// The upper-case letter; letters whose upper case is longer stay as they are.
char32_t ToUpper(char32_t letter);

}  // namespace engine
