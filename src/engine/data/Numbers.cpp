/*
 * Trims and splits texts and reads numbers from them. Trimmed returns a view into the text it was
 * given, so that text must outlive the result, while Split returns copies.
 */
#include "engine/data/Numbers.h"

#include <charconv>
#include <concepts>

namespace engine {

std::string_view Trimmed(std::string_view text) {
    constexpr std::string_view Blanks = " \t\r\n\v\f", Wide = "\u3000";
    for (;;) {
        size_t first = text.find_first_not_of(Blanks);
        if (first == std::string_view::npos) return {};
        text = text.substr(first, text.find_last_not_of(Blanks) - first + 1);
        // The wide blank takes several bytes and is removed as a whole, since a set of its single
        // bytes could cut into other characters. The loop repeats because more blanks may stand
        // behind it.
        if (text.starts_with(Wide))
            text.remove_prefix(Wide.size());
        else if (text.ends_with(Wide))
            text.remove_suffix(Wide.size());
        else
            return text;
    }
}

std::vector<std::string> Split(std::string_view text, char separator) {
    std::vector<std::string> parts;
    if (text.empty()) return parts;
    for (size_t end; (end = text.find(separator)) != std::string_view::npos; text.remove_prefix(end + 1))
        parts.emplace_back(text.substr(0, end));
    // What follows the last separator is a part even when empty: "a,,b," gives "a", "", "b" and
    // "".
    parts.emplace_back(text);
    return parts;
}

template <class Number>
std::optional<Number> ParseNumber(std::string_view text) {
    text = Trimmed(text);
    // from_chars refuses a plus sign. "+-5" keeps its own and so fails.
    if (text.size() > 1 && text[0] == '+' && text[1] != '-') text.remove_prefix(1);
    if constexpr (std::floating_point<Number>) {
        // Names such as "Nan" and "inf" are texts.
        bool isName = text.find_first_not_of("0123456789.+-eE") != std::string_view::npos;
        if (isName && text != "Infinity" && text != "-Infinity") return std::nullopt;
    }
    Number number{};
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    bool whole = error == std::errc() && end == text.data() + text.size();
    return whole ? std::optional(number) : std::nullopt;
}

// The template's body is visible only here, so every number type that other files use must be
// listed.
template std::optional<int32_t> ParseNumber(std::string_view);
template std::optional<int64_t> ParseNumber(std::string_view);
template std::optional<float> ParseNumber(std::string_view);
template std::optional<double> ParseNumber(std::string_view);

}  // namespace engine
