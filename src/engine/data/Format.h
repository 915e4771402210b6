#pragma once

#include <span>
#include <string>
#include <string_view>
#include <variant>

#include "engine/data/DateTime.h"
#include "engine/data/Value.h"

namespace engine {

// One value of a composite format.
class FormatArgument {
public:
    template <std::convertible_to<Value> T>
    FormatArgument(T&& value) : value_(Value(std::forward<T>(value))) {}
    FormatArgument(TimeSpan span) : value_(span) {}
    FormatArgument(DateTime date) : value_(date) {}

    std::string Text(std::string_view format) const;

private:
    std::variant<Value, TimeSpan, DateTime> value_;
};

// Texts with places for values, as content writes them: "{0}", "{0:F2}", "{0:N0}", "{0:P2}", "{0:D4}",
// "{0:x}", "{0:#,#0}", spans "{0:hh}" and "{0:%d}", dates "{0:yyyy-MM-dd}"; "{{" and "}}" are braces.
// Numbers are written the Korean way whatever the machine's language is. A place without a value stays
// visible and is logged.
std::string FormatText(std::string_view format, std::span<const FormatArgument> arguments);

template <class... Arguments>
std::string Format(std::string_view format, Arguments&&... arguments) {
    if constexpr (sizeof...(arguments) == 0) {
        return FormatText(format, {});
    } else {
        const FormatArgument list[] = {FormatArgument(std::forward<Arguments>(arguments))...};
        return FormatText(format, list);
    }
}

// A number in one of the forms above, without the braces; "" is the shortest form that reads back the same.
std::string FormatNumber(double number, std::string_view format);

}  // namespace engine
