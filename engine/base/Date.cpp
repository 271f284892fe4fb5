/*
 * Reads, writes and reckons with calendar dates. Text and Parse walk through a pattern with the
 * same table of marks, so what one writes the other can read. Arithmetic goes through the day
 * count of std::chrono and back into the plain fields. Time zones matter only when the clock is
 * read; after that a day has 86400 seconds.
 */
#include "engine/base/Date.h"

#include <algorithm>
#include <charconv>
#include <chrono>
#include <ctime>

namespace engine {
namespace {

namespace chrono = std::chrono;

// Ties a piece of a pattern to the field it stands for. Text pads to the least number of digits,
// and Parse takes between the least and the most.
struct Mark {
    std::string_view name;
    int Date::* number;
    std::size_t least, most;  // digits
};
// The first match wins, so a longer mark has to stand before its own beginning: with "M" ahead of
// "MM", the latter would be taken as two months.
constexpr Mark marks[] = {
    {"yyyy", &Date::year, 4, 4}, {"MM", &Date::month, 2, 2},  {"M", &Date::month, 1, 2},
    {"dd", &Date::day, 2, 2},    {"d", &Date::day, 1, 2},     {"HH", &Date::hour, 2, 2},
    {"H", &Date::hour, 1, 2},    {"mm", &Date::minute, 2, 2}, {"ss", &Date::second, 2, 2},
};

// Removes the mark at the start of the pattern and returns it; removes one character if there is none.
const Mark* TakeMark(std::string_view& pattern) {
    for (const Mark& mark : marks) {
        if (!pattern.starts_with(mark.name)) continue;
        pattern.remove_prefix(mark.name.size());
        return &mark;
    }
    pattern.remove_prefix(1);
    return nullptr;
}

chrono::year_month_day DayOf(const Date& date) {
    return chrono::year(date.year) / chrono::month(static_cast<unsigned>(date.month)) /
           chrono::day(static_cast<unsigned>(date.day));
}

// Turns away days such as February 30. Negative clock values aren't looked for, since Parse reads
// digits only.
bool Exists(const Date& date) {
    return date.year > 0 && DayOf(date).ok() && date.hour < 24 && date.minute < 60 && date.second < 60;
}

// The C library counts years from 1900 and months from 0.
Date FromSystem(std::tm* (*convert)(const std::time_t*, std::tm*)) {
    const std::time_t now = std::time(nullptr);
    std::tm parts{};
    convert(&now, &parts);
    return {parts.tm_year + 1900, parts.tm_mon + 1, parts.tm_mday,
            parts.tm_hour,        parts.tm_min,     std::min(parts.tm_sec, 59)};  // a leap second
}

}  // namespace

Date Date::Now() { return FromSystem(localtime_r); }
Date Date::UtcNow() { return FromSystem(gmtime_r); }

Weekday Date::DayOfWeek() const {
    // The C encoding counts from Sunday as 0, and the order of Weekday must stay the same.
    return static_cast<Weekday>(chrono::weekday(chrono::sys_days(DayOf(*this))).c_encoding());
}

Date Date::After(std::int64_t seconds) const {
    const auto time = chrono::sys_seconds(chrono::sys_days(DayOf(*this))) + chrono::hours(hour) +
                      chrono::minutes(minute) + chrono::seconds(second) + chrono::seconds(seconds);
    // Rounds down even before 1970, where times are negative, so the rest is a clock time from
    // 0:00 on.
    const auto midnight = chrono::floor<chrono::days>(time);
    const chrono::year_month_day date(midnight);
    const chrono::hh_mm_ss clock(time - midnight);
    return {int(date.year()),
            static_cast<int>(unsigned(date.month())),
            static_cast<int>(unsigned(date.day())),
            static_cast<int>(clock.hours().count()),
            static_cast<int>(clock.minutes().count()),
            static_cast<int>(clock.seconds().count())};
}

std::int64_t Date::SecondsSince(const Date& earlier) const {
    const auto days = chrono::sys_days(DayOf(*this)) - chrono::sys_days(DayOf(earlier));
    // Clock differences may be negative and still add up: from 23:00 to 1:00 on the next day is
    // 86400 - 22 * 3600 = 7200.
    return std::int64_t{days.count()} * 86400 + (hour - earlier.hour) * 3600 + (minute - earlier.minute) * 60 + second -
           earlier.second;
}

std::string Date::Text(std::string_view pattern) const {
    std::string text;
    while (!pattern.empty()) {
        const char next = pattern.front();
        if (const Mark* mark = TakeMark(pattern)) {
            const std::string number = std::to_string(this->*mark->number);
            // Short numbers get zeros in front, long ones are never cut: year 12345 keeps its five
            // digits under "yyyy".
            text.append(mark->least - std::min(mark->least, number.size()), '0') += number;
        } else {
            text += next;
        }
    }
    return text;
}

std::optional<Date> Date::Parse(std::string_view text, std::string_view pattern) {
    Date date;
    while (!pattern.empty()) {
        const char next = pattern.front();
        if (const Mark* mark = TakeMark(pattern)) {
            // The search gives npos when only digits are left, so the size of the text bounds it
            // too. With four digits at most, the number can't overflow.
            const std::size_t digits =
                std::min(text.find_first_not_of("0123456789"), std::min(text.size(), mark->most));
            if (digits < mark->least) return std::nullopt;
            std::from_chars(text.data(), text.data() + digits, date.*mark->number);
            text.remove_prefix(digits);
        } else {
            if (!text.starts_with(next)) return std::nullopt;
            text.remove_prefix(1);
        }
    }
    // Leftover text makes the whole a failure. Fields that the pattern doesn't name keep their
    // defaults, so a day alone means midnight.
    return text.empty() && Exists(date) ? std::optional(date) : std::nullopt;
}

std::optional<Date> Date::Parse(std::string_view text) {
    // With slashes the month comes first: "1/2/2025" is January 2.
    for (const std::string day : {"M/d/yyyy", "yyyy-M-d"}) {
        for (const char* time : {"", " H:mm", " H:mm:ss", "TH:mm:ss"}) {
            if (const auto date = Parse(text, day + time)) return date;
        }
    }
    return std::nullopt;
}

}  // namespace engine
