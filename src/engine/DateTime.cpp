#include "engine/DateTime.h"

#include <chrono>
#include <ostream>

namespace {

using std::chrono::sys_days;
using std::chrono::year_month_day;

constexpr sys_days FirstDay = sys_days(std::chrono::year(1) / 1 / 1);
constexpr sys_days EndOfCalendar = sys_days(std::chrono::year(10000) / 1 / 1);

sys_days DayOf(DateTime time) { return FirstDay + std::chrono::days((time - DateTime()).Days()); }

/// Reads a text from front to back; every step fails by returning false.
struct Scanner {
    std::string_view text;

    bool Consume(char c) {
        if (!text.starts_with(c)) return false;
        text.remove_prefix(1);
        return true;
    }

    bool Number(int& number, size_t maxDigits) {
        size_t digits = 0;
        number = 0;
        while (digits < text.size() && digits < maxDigits && text[digits] >= '0' && text[digits] <= '9') {
            number = number * 10 + (text[digits++] - '0');
        }
        text.remove_prefix(digits);
        return digits > 0;
    }

    /// The digits after the point, as ticks; digits below a tick are dropped.
    bool Fraction(int64_t& ticks) {
        int64_t value = TimeSpan::TicksPerSecond;
        int digit = 0;
        if (!Number(digit, 1)) return false;
        do {
            value /= 10;
            ticks += digit * value;
        } while (Number(digit, 1));
        return true;
    }
};

bool ReadDate(Scanner& scan, int& year, int& month, int& day) {
    int first = 0;
    if (!scan.Number(first, 4)) return false;
    if (scan.Consume('-')) {
        year = first;
        return scan.Number(month, 2) && scan.Consume('-') && scan.Number(day, 2);
    }
    month = first;
    return scan.Consume('/') && scan.Number(day, 2) && scan.Consume('/') && scan.Number(year, 4);
}

} // namespace

DateTime::DateTime(int year, int month, int day, int hour, int minute, int second) {
    year_month_day date{std::chrono::year(year), std::chrono::month(unsigned(month)),
                        std::chrono::day(unsigned(day))};
    bool valid = date.ok() && year >= 1 && year <= 9999 && hour >= 0 && hour < 24 && minute >= 0 &&
                 minute < 60 && second >= 0 && second < 60;
    if (!valid) throw std::out_of_range("no such date or time of day");
    ticks_ = TimeSpan::FromDays((sys_days(date) - FirstDay).count()).ticks +
             TimeSpan::FromSeconds(hour * 3600 + minute * 60 + second).ticks;
}

DateTime DateTime::Since1970(double seconds) {
    return DateTime(1970, 1, 1) + TimeSpan{int64_t(seconds * TimeSpan::TicksPerSecond)};
}

std::optional<DateTime> DateTime::Parse(std::string_view text) {
    Scanner scan{text};
    int year = 0, month = 0, day = 0, hour = 0, minute = 0, second = 0;
    int64_t fraction = 0;
    if (!ReadDate(scan, year, month, day)) return std::nullopt;
    if (scan.Consume(' ') || scan.Consume('T')) {
        if (!scan.Number(hour, 2) || !scan.Consume(':') || !scan.Number(minute, 2)) return std::nullopt;
        if (scan.Consume(':') && !scan.Number(second, 2)) return std::nullopt;
        if (scan.Consume('.') && !scan.Fraction(fraction)) return std::nullopt;
    }
    if (!scan.text.empty()) return std::nullopt;
    try {
        return DateTime(year, month, day, hour, minute, second) + TimeSpan{fraction};
    } catch (const std::out_of_range&) {
        return std::nullopt;
    }
}

int DateTime::Day() const { return int(unsigned(year_month_day(DayOf(*this)).day())); }
int DateTime::DayOfWeek() const { return int(std::chrono::weekday(DayOf(*this)).c_encoding()); }

std::string DateTime::Text(std::string_view pattern) const {
    year_month_day date = DayOf(*this);
    TimeSpan time = SinceMidnight();
    std::string text;
    while (!pattern.empty()) {
        char letter = pattern.front();
        size_t length = std::min(pattern.find_first_not_of(letter), pattern.size());
        pattern.remove_prefix(length);

        std::string digits;
        switch (letter) {
        case 'y':
            digits = std::to_string(length == 2 ? int(date.year()) % 100 : int(date.year()));
            break;
        case 'M':
            digits = std::to_string(unsigned(date.month()));
            break;
        case 'd':
            digits = std::to_string(unsigned(date.day()));
            break;
        case 'H':
            digits = std::to_string(time.Hours());
            break;
        case 'm':
            digits = std::to_string(time.Minutes());
            break;
        case 's':
            digits = std::to_string(time.Seconds());
            break;
        case 'f':
            // Adding a second puts a 1 before the digits, which keeps their leading zeros; substr cuts it
            // off.
            digits = std::to_string(TimeSpan::TicksPerSecond + ticks_ % TimeSpan::TicksPerSecond)
                         .substr(1, length);
            break;
        default:
            text.append(length, letter);
            continue;
        }
        if (digits.size() < length) text.append(length - digits.size(), '0');
        text += digits;
    }
    return text;
}

DateTime operator+(DateTime time, TimeSpan span) {
    static const int64_t end = TimeSpan::FromDays((EndOfCalendar - FirstDay).count()).ticks;
    int64_t ticks = 0;
    if (__builtin_add_overflow(time.ticks_, span.ticks, &ticks) || ticks < 0 || ticks >= end) {
        throw std::out_of_range("a date outside the calendar");
    }
    time.ticks_ = ticks;
    return time;
}

std::ostream& operator<<(std::ostream& stream, DateTime time) { return stream << time.Text(); }
