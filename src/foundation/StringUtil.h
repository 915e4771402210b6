/*
 * Joins string pieces into one new string, adding up their sizes first so that the memory is
 * reserved once.
 */
#pragma once

#include <initializer_list>
#include <string>
#include <string_view>

namespace Kazven::StringUtil {

// The parts one after the other.
inline std::string Append(std::initializer_list<std::string_view> arrStr) {
    size_t length = 0;
    for (std::string_view part : arrStr) length += part.size();
    std::string text;
    text.reserve(length);
    for (std::string_view part : arrStr) text += part;
    return text;
}

}  // namespace Kazven::StringUtil
