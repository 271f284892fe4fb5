#pragma once

#include <compare>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

enum class Weekday { Sunday, Monday, Tuesday, Wednesday, Thursday, Friday, Saturday };

// A day and time of the calendar, in whatever time zone it was taken.
struct Date {
    int year = 1, month = 1, day = 1;  // the earliest there is, which stands for "never"
    int hour = 0, minute = 0, second = 0;

    static Date Now();  // where the player is
    static Date UtcNow();

    Weekday DayOfWeek() const;
    Date Midnight() const { return {year, month, day}; }
    Date After(std::int64_t seconds) const;  // or before, with a negative number
    std::int64_t SecondsSince(const Date& earlier) const;
    double HoursSince(const Date& earlier) const { return static_cast<double>(SecondsSince(earlier)) / 3600; }
    int DaysSince(const Date& earlier) const { return static_cast<int>(SecondsSince(earlier) / 86400); }  // whole ones

    // Dates are written in the same way on every device. In a pattern, yyyy, MM, dd, HH, mm and ss stand for their
    // numbers, M, d and H for those without a leading zero, and all else for itself.
    static constexpr std::string_view dayPattern = "MM/dd/yyyy";
    static constexpr std::string_view fullPattern = "MM/dd/yyyy HH:mm:ss";
    std::string Text(std::string_view pattern = fullPattern) const;

    // Nothing when the text is no date, or not written exactly so. Without a pattern, "12/24/2025" and "2025-12-24" are
    // understood, alone or with a time.
    static std::optional<Date> Parse(std::string_view text, std::string_view pattern);
    static std::optional<Date> Parse(std::string_view text);

    auto operator<=>(const Date&) const = default;
};

}  // namespace engine
