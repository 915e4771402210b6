/*
 * Fills the places of composite texts with numbers, spans and dates. FormatText finds the places
 * and hands what follows the colon to FormatArgument::Text, which chooses the writer by the kind
 * of value held. Numbers mostly go on to FormatNumber, which tells standard forms such as "N0"
 * from custom pictures; both rest on Fixed for rounding and on Grouped for the commas. Spans and
 * dates share one reader of pictures and differ in the function that writes a unit.
 */
#include "engine/data/Format.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <cstdio>

#include "engine/core/Log.h"
#include "engine/data/Numbers.h"

namespace engine {

namespace {

// All digits of a number with that many decimals, halves away from zero.
std::string Fixed(double number, int decimals) {
    char text[512];
    // Digits beyond the wanted ones decide the rounding; doubles are exact sums of powers of two, so a few
    // suffice.
    constexpr int Guard = 25;
    auto end =
        std::to_chars(text, text + sizeof text, std::abs(number), std::chars_format::fixed, decimals + Guard)
            .ptr;
    std::string digits(text, end);
    // The first guard digit alone decides: 0.125 with two decimals is "0.12" followed by '5',
    // which gives "0.13".
    bool up = digits[digits.size() - Guard] >= '5';
    digits.resize(digits.size() - Guard);
    if (up) {
        // The carry runs leftwards over nines and skips the point. When it passes the front, a
        // digit is added: 9.996 with two decimals goes from "9.99" to "0.00" and then to "10.00".
        size_t i = digits.size();
        while (i > 0) {
            char& digit = digits[--i];
            if (digit == '.') continue;
            if (digit != '9') {
                ++digit;
                up = false;
                break;
            }
            digit = '0';
        }
        if (up) digits.insert(0, "1");
    }
    // Without decimals the cut leaves the point behind, as in "12.".
    if (digits.back() == '.') digits.pop_back();
    bool isZero = digits.find_first_not_of("0.") == std::string::npos;
    // The sign is decided after rounding, so that -0.001 with two decimals gives "0.00" and not
    // "-0.00".
    return number < 0 && !isZero ? "-" + digits : digits;
}

std::string Grouped(std::string digits) {
    size_t start = digits.starts_with('-') ? 1 : 0;
    size_t end = std::min(digits.find('.'), digits.size());
    // Going from the point to the left keeps the places still to come valid: "1234567" becomes
    // "1234,567", then "1,234,567". Stopping at three digits after the sign avoids "-,123".
    for (size_t i = end; i > start + 3;) digits.insert(i -= 3, ",");
    return digits;
}

// Custom pictures of a number such as "#,#0", "#,##0.##" or "0.##%", which shows 0.125 as 12.5%.
std::string Pictured(double number, std::string_view picture) {
    if (picture.ends_with('%')) return Pictured(number * 100, picture.substr(0, picture.size() - 1)) + "%";
    size_t point = std::min(picture.find('.'), picture.size());
    std::string_view whole = picture.substr(0, point);
    std::string_view part = point < picture.size() ? picture.substr(point + 1) : std::string_view();
    // A '0' demands a digit and a '#' after the point allows one. "#,##0.##" needs one whole digit
    // and no decimals but rounds to two, so 1234.5 becomes "1234.50", then "1234.5" and at last
    // "1,234.5".
    auto needed = static_cast<size_t>(std::ranges::count(whole, '0'));
    auto neededDecimals = static_cast<size_t>(std::ranges::count(part, '0'));
    auto decimals = neededDecimals + static_cast<size_t>(std::ranges::count(part, '#'));

    std::string digits = Fixed(number, static_cast<int>(decimals));
    if (decimals > 0) {
        size_t least = digits.find('.') + 1 + neededDecimals;
        while (digits.size() > least && digits.back() == '0') digits.pop_back();
        if (digits.back() == '.') digits.pop_back();
    }
    size_t start = digits.starts_with('-') ? 1 : 0;
    size_t length = std::min(digits.find('.'), digits.size()) - start;
    // Zeros go in behind the sign: "000" shows -7 as "-007".
    if (length < needed) digits.insert(start, needed - length, '0');
    // Without a '0' before the point a lone zero there is dropped: "#.##" shows 0.5 as ".5", and
    // "#" shows 0 as an empty text.
    if (needed == 0 && digits.substr(start, length) == "0") digits.erase(start, 1);
    return whole.find(',') != std::string_view::npos ? Grouped(digits) : digits;
}

// A negative number shows its two's complement, so -1 gives sixteen times "f", which just fills
// the buffer.
std::string Hexadecimal(int64_t number) {
    char text[16];
    return {text, std::to_chars(text, text + sizeof text, static_cast<uint64_t>(number), 16).ptr};
}

// The width counts digits without the sign: -7 at width 3 gives "-007". Longer numbers are not
// cut.
std::string Padded(int64_t number, size_t width) {
    std::string digits = std::to_string(std::abs(number));
    if (digits.size() < width) digits.insert(0, width - digits.size(), '0');
    return number < 0 ? "-" + digits : digits;
}

// Pictures of spans and dates: runs of one letter stand for a unit, "%d" for a single one, quotes for plain
// text.
template <class Unit>
std::string Pictured(std::string_view picture, Unit unit) {
    std::string text;
    for (size_t i = 0; i < picture.size();) {
        char letter = picture[i];
        if (letter == '%') {
            ++i;
            continue;
        }
        if (letter == '\\' && i + 1 < picture.size()) {
            text += picture[i + 1];
            i += 2;
            continue;
        }
        // Each run goes to the unit function with its length: "hh:mm" asks for 'h' 2, ':' 1 and
        // 'm' 2. As '%' was skipped, "%d" arrives as 'd' 1.
        size_t run = 1;
        while (i + run < picture.size() && picture[i + run] == letter) ++run;
        text += unit(letter, run);
        i += run;
    }
    return text;
}

std::string SpanText(TimeSpan span, std::string_view format) {
    if (format.empty()) {
        std::string days = span.Days() ? std::to_string(span.Days()) + "." : "";
        return days + SpanText(span, "hh:mm:ss");
    }
    // All units of a negative span are negative, so abs keeps the sign from showing in each: -26
    // hours without a format gives "-1.02:00:00", with the sign from the days above.
    return Pictured(format, [&](char letter, size_t run) {
        switch (letter) {
            case 'd': return Padded(std::abs(span.Days()), run);
            case 'h': return Padded(std::abs(span.Hours()), run);
            case 'm': return Padded(std::abs(span.Minutes()), run);
            case 's': return Padded(std::abs(span.Seconds()), run);
            default: return std::string(run, letter);
        }
    });
}

std::string DateText(DateTime date, std::string_view format) {
    if (format.empty()) return date.ToText();
    return Pictured(format, [&](char letter, size_t run) {
        switch (letter) {
            case 'y': return Padded(date.Year(), run);
            case 'M': return Padded(date.Month(), run);
            case 'd': return Padded(date.Day(), run);
            case 'H': return Padded(date.Hour(), run);
            // Maps 0 to 12, 12 to 12 and 13 to 1, as a twelve-hour clock shows them.
            case 'h': return Padded((date.Hour() + 11) % 12 + 1, run);
            case 'm': return Padded(date.Minute(), run);
            case 's': return Padded(date.Second(), run);
            case 't': return std::string(date.Hour() < 12 ? "오전" : "오후");
            default: return std::string(run, letter);
        }
    });
}

}  // namespace

std::string FormatNumber(double number, std::string_view format) {
    if (!std::isfinite(number) || format.empty() || format == "G") return Value(number).AsText();
    char kind = static_cast<char>(std::toupper(static_cast<unsigned char>(format.front())));
    // F, N and P without a number show two decimals.
    int decimals = 2;
    std::string_view rest = format.substr(1);
    // Standard forms are one of these letters, in either case, with nothing but digits behind it.
    // Others, such as "0.##", are read as pictures.
    bool standard = std::string_view("FNPDG").find(kind) != std::string_view::npos &&
                    std::ranges::all_of(rest, [](char c) { return c >= '0' && c <= '9'; });
    if (!standard) return Pictured(number, format);
    if (!rest.empty()) std::from_chars(rest.data(), rest.data() + rest.size(), decimals);
    switch (kind) {
        case 'F': return Fixed(number, decimals);
        case 'N': return Grouped(Fixed(number, decimals));
        case 'P': return Grouped(Fixed(number * 100, decimals)) + "%";
        case 'D':
            return Padded(static_cast<int64_t>(number), rest.empty() ? 1 : static_cast<size_t>(decimals));
        default: {
            char text[64];
            std::snprintf(text, sizeof text, "%.*g", decimals, number);
            return text;
        }
    }
}

// Bools ignore the format, and so do values that are no numbers.
std::string FormatArgument::Text(std::string_view format) const {
    if (const auto* span = std::get_if<TimeSpan>(&value_)) return SpanText(*span, format);
    if (const auto* date = std::get_if<DateTime>(&value_)) return DateText(*date, format);
    const Value& value = std::get<Value>(value_);
    if (value.IsBool()) return value.AsBool() ? "True" : "False";
    if (!value.IsNumber() || format.empty()) return value.AsText();
    // Whole numbers keep all their digits.
    if (value.IsWhole() && format == "x") return Hexadecimal(value.AsLong());
    // A double holds every whole number only up to 2 to the power of 53, so this form is answered
    // before FormatNumber would convert the value. "D" without a width pads to one digit.
    if (value.IsWhole() && format.front() == 'D')
        return Padded(value.AsLong(),
                      static_cast<size_t>(ParseNumber<int32_t>(format.substr(1)).value_or(1)));
    return FormatNumber(value.AsDouble(), format);
}

std::string FormatText(std::string_view format, std::span<const FormatArgument> arguments) {
    std::string text;
    text.reserve(format.size() + 16 * arguments.size());
    for (size_t i = 0; i < format.size(); ++i) {
        char letter = format[i];
        // Must come before the search for a place, so that "{{0}}" gives "{0}" and takes no
        // argument.
        bool doubled = i + 1 < format.size() && format[i + 1] == letter;
        if ((letter == '{' || letter == '}') && doubled) {
            text += letter;
            ++i;
            continue;
        }
        // A brace that is never closed is written as it stands.
        size_t end = letter == '{' ? format.find('}', i) : std::string_view::npos;
        if (end == std::string_view::npos) {
            text += letter;
            continue;
        }
        std::string_view place = format.substr(i + 1, end - i - 1);
        size_t index = 0;
        auto [rest, error] = std::from_chars(place.data(), place.data() + place.size(), index);
        size_t colon = place.find(':');
        // Something like "{name}" is no place and is kept without a warning. In "{0,8:F2}" the
        // part between comma and colon is accepted but has no effect.
        bool isPlace =
            error == std::errc() && (rest == place.data() + place.size() || *rest == ':' || *rest == ',');
        if (isPlace && index < arguments.size()) {
            text += arguments[index].Text(colon == std::string_view::npos ? std::string_view()
                                                                          : place.substr(colon + 1));
        } else {
            if (isPlace)
                Log::Warn("Format", "no value for {" + std::string(place) + "} in: " + std::string(format));
            text += format.substr(i, end - i + 1);
        }
        // Continues behind the closing brace. Inserted text is not scanned again, so braces within
        // an argument stay as they are.
        i = end;
    }
    return text;
}

}  // namespace engine
