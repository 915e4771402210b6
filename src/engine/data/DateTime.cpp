#include "engine/data/DateTime.h"

#include <array>
#include <charconv>
#include <chrono>
#include <cstdio>

#include "engine/data/Numbers.h"

namespace engine {

namespace {

using namespace std::chrono;

// Days from 1 January of year 1 to 1 January 1970.
constexpr int64_t DaysToUnixEpoch = 719162;

year_month_day CalendarDay(int64_t ticks) {
    return year_month_day(sys_days(days(ticks / TimeSpan::TicksPerDay - DaysToUnixEpoch)));
}

int64_t TicksOf(year_month_day date) {
    return (sys_days(date).time_since_epoch().count() + DaysToUnixEpoch) * TimeSpan::TicksPerDay;
}

}  // namespace

std::optional<DateTime> DateTime::Of(int y, int m, int d, int hour, int minute, int second) {
    if (y < 1 || y > 9999 || m < 1 || m > 12 || d < 1 || d > 31) return std::nullopt;
    year_month_day date{year(y), month(static_cast<unsigned>(m)), day(static_cast<unsigned>(d))};
    bool clock = hour >= 0 && hour < 24 && minute >= 0 && minute < 60 && second >= 0 && second < 60;
    if (!date.ok() || !clock) return std::nullopt;
    return DateTime{TicksOf(date) + TimeSpan::Of(0, hour, minute, second).ticks};
}

std::optional<DateTime> DateTime::Parse(std::string_view text) {
    std::array<int, 6> parts{};
    size_t count = 0;
    constexpr std::string_view Separators = "-- ::";  // what follows each number
    while (count < parts.size()) {
        auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), parts[count]);
        if (error != std::errc()) return std::nullopt;
        text.remove_prefix(static_cast<size_t>(end - text.data()));
        ++count;
        if (text.empty()) break;
        if (count == parts.size() || text.front() != Separators[count - 1]) return std::nullopt;
        text.remove_prefix(1);
    }
    if (count != 3 && count != 6) return std::nullopt;
    return Of(parts[0], parts[1], parts[2], parts[3], parts[4], parts[5]);
}

std::optional<TimeSpan> TimeSpan::Parse(std::string_view text) {
    std::optional<int32_t> days = 0;
    if (size_t dot = text.find('.'); dot < text.find(':')) {
        days = ParseNumber<int32_t>(text.substr(0, dot));
        text.remove_prefix(dot + 1);
    }
    auto clock = DateTime::Parse("2000-01-01 " + std::string(text));
    return days && clock ? std::optional(Of(*days, 0, 0, 0) + clock->TimeOfDay()) : std::nullopt;
}

DateTime DateTime::FromUnixSeconds(double seconds) {
    return {DaysToUnixEpoch * TimeSpan::TicksPerDay + TimeSpan::FromSeconds(seconds).ticks};
}

DateTime DateTime::MaxValue() { return {3'155'378'975'999'999'999}; }  // the last tick of year 9999

int DateTime::Year() const { return static_cast<int>(CalendarDay(ticks).year()); }
int DateTime::Month() const { return static_cast<int>(static_cast<unsigned>(CalendarDay(ticks).month())); }
int DateTime::Day() const { return static_cast<int>(static_cast<unsigned>(CalendarDay(ticks).day())); }

DateTime DateTime::AddMonths(int count) const {
    year_month_day date = CalendarDay(ticks) + months(count);
    if (!date.ok()) date = date.year() / date.month() / last;
    return {TicksOf(date) + TimeOfDay().ticks};
}

std::string DateTime::ToText() const {
    char text[64];
    std::snprintf(text, sizeof text, "%04d-%02d-%02d %02d:%02d:%02d", Year(), Month(), Day(), Hour(),
                  Minute(), Second());
    return text;
}

}  // namespace engine
