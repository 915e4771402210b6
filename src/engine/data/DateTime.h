#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

// A length of time in ticks of 100 ns.
struct TimeSpan {
    static constexpr int64_t TicksPerSecond = 10'000'000;
    static constexpr int64_t TicksPerMinute = 60 * TicksPerSecond;
    static constexpr int64_t TicksPerHour = 60 * TicksPerMinute;
    static constexpr int64_t TicksPerDay = 24 * TicksPerHour;

    int64_t ticks = 0;

    static constexpr TimeSpan Of(int64_t days, int64_t hours, int64_t minutes, int64_t seconds) {
        return {days * TicksPerDay + hours * TicksPerHour + minutes * TicksPerMinute +
                seconds * TicksPerSecond};
    }
    static constexpr TimeSpan FromSeconds(double seconds) {
        return {static_cast<int64_t>(seconds * static_cast<double>(TicksPerSecond))};
    }

    // "hh:mm:ss", with days in front "d.hh:mm:ss". Nothing for other texts.
    static std::optional<TimeSpan> Parse(std::string_view text);

    // Whole units; hours 0 to 23, minutes and seconds 0 to 59, all negative for a negative span.
    constexpr int Days() const { return static_cast<int>(ticks / TicksPerDay); }
    constexpr int Hours() const { return static_cast<int>(ticks / TicksPerHour % 24); }
    constexpr int Minutes() const { return static_cast<int>(ticks / TicksPerMinute % 60); }
    constexpr int Seconds() const { return static_cast<int>(ticks / TicksPerSecond % 60); }
    constexpr double TotalSeconds() const { return static_cast<double>(ticks) / TicksPerSecond; }
    constexpr double TotalMinutes() const { return static_cast<double>(ticks) / TicksPerMinute; }
    constexpr double TotalHours() const { return static_cast<double>(ticks) / TicksPerHour; }

    constexpr auto operator<=>(const TimeSpan&) const = default;
    constexpr TimeSpan operator+(TimeSpan o) const { return {ticks + o.ticks}; }
    constexpr TimeSpan operator-(TimeSpan o) const { return {ticks - o.ticks}; }
};

// A moment of the calendar in ticks since midnight of 1 January of year 1. It has no time zone: who gives the
// ticks knows it.
struct DateTime {
    int64_t ticks = 0;

    // Nothing for numbers that are no date or time of day.
    static std::optional<DateTime> Of(int year, int month, int day, int hour = 0, int minute = 0,
                                      int second = 0);
    // "yyyy-MM-dd" or "yyyy-MM-dd HH:mm:ss"; leading zeros may be missing.
    static std::optional<DateTime> Parse(std::string_view text);
    static DateTime FromUnixSeconds(double seconds);
    static DateTime MaxValue();

    int Year() const;
    int Month() const;  // 1 to 12
    int Day() const;    // 1 to 31
    int Hour() const { return TimeOfDay().Hours(); }
    int Minute() const { return TimeOfDay().Minutes(); }
    int Second() const { return TimeOfDay().Seconds(); }
    // Sunday is 0.
    int DayOfWeek() const { return static_cast<int>((ticks / TimeSpan::TicksPerDay + 1) % 7); }
    TimeSpan TimeOfDay() const { return {ticks % TimeSpan::TicksPerDay}; }
    DateTime Date() const { return {ticks - ticks % TimeSpan::TicksPerDay}; }

    DateTime AddDays(double days) const {
        return {ticks + static_cast<int64_t>(days * static_cast<double>(TimeSpan::TicksPerDay))};
    }
    // The same day of another month, or its last day when it is shorter.
    DateTime AddMonths(int months) const;

    std::string ToText() const;  // "yyyy-MM-dd HH:mm:ss"

    constexpr auto operator<=>(const DateTime&) const = default;
    constexpr TimeSpan operator-(DateTime o) const { return {ticks - o.ticks}; }
    constexpr DateTime operator+(TimeSpan span) const { return {ticks + span.ticks}; }
    constexpr DateTime operator-(TimeSpan span) const { return {ticks - span.ticks}; }
};

}  // namespace engine
