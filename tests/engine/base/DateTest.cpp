#include "engine/base/Date.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

TEST(Date, CountsOnlyWholeDays) {
    const Date evening{2024, 2, 28, 18, 0, 0};
    EXPECT_EQ((Date{2024, 3, 1, 17, 59, 59}.DaysSince(evening)), 1) << "through a leap day";
    EXPECT_EQ((Date{2024, 3, 1, 18, 0, 0}.DaysSince(evening)), 2);
    EXPECT_EQ((Date{2024, 2, 27, 19, 0, 0}.DaysSince(evening)), 0) << "towards zero, when a clock is set back";
    EXPECT_EQ((Date{2024, 2, 29, 19, 30, 0}.HoursSince(evening)), 25.5);
    EXPECT_EQ((Date{2024, 12, 31, 23, 59, 58}.After(3)), (Date{2025, 1, 1, 0, 0, 1}));
    EXPECT_EQ((Date{2024, 3, 1}.After(-1)), (Date{2024, 2, 29, 23, 59, 59}));
    EXPECT_GT(Date::Now().DaysSince(Date()), 730000) << "an unset date is long past";
    EXPECT_EQ((Date{2024, 3, 1}.DayOfWeek()), Weekday::Friday);
}

TEST(Date, IsReadAsItIsWritten) {
    const Date date{2025, 3, 7, 8, 5, 9};
    for (const char* pattern : {"MM/dd/yyyy HH:mm:ss", "dd/MM/yyyy HH:mm:ss", "yyyy-M-d H:mm:ss"}) {
        EXPECT_EQ(Date::Parse(date.Text(pattern), pattern), date) << date.Text(pattern);
    }
    EXPECT_EQ(date.Text("MM/dd/yyyy HH:mm"), "03/07/2025 08:05");
    EXPECT_EQ(date.Text("yyyy-M-d"), "2025-3-7");
    EXPECT_EQ(Date().Text(Date::dayPattern), "01/01/0001");
    EXPECT_EQ(Date::Parse(date.Text()), date);
    EXPECT_EQ(Date::Parse(date.Text(Date::dayPattern)), date.Midnight());
}

TEST(Date, RejectsAnyOtherText) {
    EXPECT_EQ(Date::Parse("3/7/2025"), (Date{2025, 3, 7}));
    EXPECT_EQ(Date::Parse("2025-03-07T08:05:09"), (Date{2025, 3, 7, 8, 5, 9}));
    for (const char* text : {"", "soon", "02/30/2025", "13/01/2025", "03/07/2025 24:00", "03/07/2025 8", "03/07/2025 ",
                             "03/07/0000", "3/7/25", "03/07/20255"}) {
        EXPECT_EQ(Date::Parse(text), std::nullopt) << text;
    }
    EXPECT_EQ(Date::Parse("3/7/2025 08:05", "MM/dd/yyyy HH:mm"), std::nullopt) << "a given pattern is strict";
}

}  // namespace
