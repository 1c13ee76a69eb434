#pragma once

#include <compare>
#include <cstdint>
#include <iosfwd>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>

/// A length of time in steps of 100 nanoseconds; may be negative.
struct TimeSpan {
    static constexpr int64_t TicksPerSecond = 10'000'000;

    int64_t ticks = 0;

    // Each throws std::out_of_range for a span of more than 29,000 years.
    static constexpr TimeSpan FromSeconds(int64_t seconds) { return Of(seconds, 1); }
    static constexpr TimeSpan FromMinutes(int64_t minutes) { return Of(minutes, 60); }
    static constexpr TimeSpan FromHours(int64_t hours) { return Of(hours, 3600); }
    static constexpr TimeSpan FromDays(int64_t days) { return Of(days, 86400); }

    double TotalSeconds() const { return double(ticks) / TicksPerSecond; }
    double TotalMinutes() const { return TotalSeconds() / 60; }
    double TotalHours() const { return TotalSeconds() / 3600; }
    double TotalDays() const { return TotalSeconds() / 86400; }

    // The parts of a clock display: 26 hours and 5 seconds are 1 day, 2 hours, 0 minutes and 5 seconds.
    int Days() const { return int(ticks / TicksPerSecond / 86400); }
    int Hours() const { return int(ticks / TicksPerSecond / 3600 % 24); }
    int Minutes() const { return int(ticks / TicksPerSecond / 60 % 60); }
    int Seconds() const { return int(ticks / TicksPerSecond % 60); }

    auto operator<=>(const TimeSpan&) const = default;
    friend TimeSpan operator+(TimeSpan a, TimeSpan b) { return {a.ticks + b.ticks}; }
    friend TimeSpan operator-(TimeSpan a, TimeSpan b) { return {a.ticks - b.ticks}; }

private:
    static constexpr TimeSpan Of(int64_t count, int64_t secondsEach) {
        int64_t ticks = 0;
        if (__builtin_mul_overflow(count, secondsEach * TicksPerSecond, &ticks))
            throw std::out_of_range("a time span this long");
        return {ticks};
    }
};

/// A calendar date and time of day without a time zone, from year 1 to year 9999.
/// The zero value is midnight of 1 January of year 1 and stands for "never set".
class DateTime {
public:
    DateTime() = default;
    DateTime(int year, int month, int day, int hour = 0, int minute = 0, int second = 0);

    /// The date this many seconds after the start of 1970, as Clock::DeviceTime counts.
    static DateTime Since1970(double seconds);

    /// Reads "2021-03-01 12:00:00.123" (a "T" may stand for the blank) and "03/01/2021 12:00:00".
    /// The time of day, its seconds and their fraction may be left out. None for any other text.
    static std::optional<DateTime> Parse(std::string_view text);

    int Day() const;
    int Hour() const { return SinceMidnight().Hours(); }
    int Minute() const { return SinceMidnight().Minutes(); }
    int Second() const { return SinceMidnight().Seconds(); }
    /// 0 = Sunday to 6 = Saturday.
    int DayOfWeek() const;
    /// Midnight of the same day.
    DateTime Date() const { return *this - SinceMidnight(); }
    TimeSpan SinceMidnight() const { return {ticks_ % TimeSpan::FromDays(1).ticks}; }

    DateTime AddSeconds(int64_t seconds) const { return *this + TimeSpan::FromSeconds(seconds); }
    DateTime AddMinutes(int64_t minutes) const { return *this + TimeSpan::FromMinutes(minutes); }
    DateTime AddHours(int64_t hours) const { return *this + TimeSpan::FromHours(hours); }
    DateTime AddDays(int64_t days) const { return *this + TimeSpan::FromDays(days); }

    /// Writes the date by a pattern of the letters y M d H m s and f (fraction), each run of a letter
    /// padded to its length: "yyyy-MM-dd HH:mm:ss.fff". Other characters stand for themselves.
    std::string Text(std::string_view pattern = "yyyy-MM-dd HH:mm:ss.fff") const;

    auto operator<=>(const DateTime&) const = default;
    /// Throws std::out_of_range where the result lies outside the calendar.
    friend DateTime operator+(DateTime time, TimeSpan span);
    friend DateTime operator-(DateTime time, TimeSpan span) { return time + TimeSpan{-span.ticks}; }
    friend TimeSpan operator-(DateTime a, DateTime b) { return {a.ticks_ - b.ticks_}; }
    friend std::ostream& operator<<(std::ostream& stream, DateTime time);

private:
    int64_t ticks_ = 0;
};
