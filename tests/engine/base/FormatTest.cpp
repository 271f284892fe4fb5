#include "engine/base/Format.h"

#include <gtest/gtest.h>

using engine::Format;
using engine::ParseNumber;

TEST(Format, ShowsNumbersAsPlayersReadThem) {
    const struct {
        std::string shown, wanted;
    } cases[] = {
        {Format("{0:#,###0}", 1234567), "1,234,567"},
        {Format("{0:#,###0}", 0), "0"},
        {Format("{0:#,###0}", -1000), "-1,000"},
        {Format("{0:0.0}", 3.25f), "3.3"},
        {Format("{0:0.#}", 3.0), "3"},
        {Format("{0:0.00}", -0.001f), "0.00"},
        {Format("{0:0.00}", 1.005), "1.01"},  // halves go up, also where the binary number is a little less
        {Format("{0:0.0}", 0.04f), "0.0"},
        {Format("{0:0.#}", 99.96f), "100"},
        {Format("{0:#,###0}", 999999.5), "1,000,000"},
        {Format("{0:00.0##}", 7.25), "07.25"},
        {Format("{0:#,###0}", std::int64_t{9007199254740993}), "9,007,199,254,740,993"},
        {Format("{0}", 97.53f), "97.53"},
        {Format("{0}", 0.9753f * 100), "97.53"},
        {Format("{0}", 12345678.0f), "12345678"},
        {Format("{0}", -2.5), "-2.5"},
        {Format("{0}", 0.1f + 0.2f), "0.3"},
        {Format("{0}", 1e20f), "1e+20"},
        {Format("{0} {1}", true, "x"), "True x"},
        {Format("{1}/{0}/{1}", 1, 2), "2/1/2"},
        {Format("{{0}} {0}", 5), "{0} 5"},
    };
    for (const auto& [shown, wanted] : cases) EXPECT_EQ(shown, wanted);
}

TEST(Format, ABrokenPatternStaysAsItStands) {
    for (const char* pattern : {"{", "{0", "{x}", "{7}", "}", "{-1}", "{0x}", "{99999999999999999999999}"}) {
        EXPECT_EQ(Format(pattern, 1), pattern);
    }
}

TEST(Format, ReadsNumbersTheSameOnEveryDevice) {
    const struct {
        const char* text;
        std::optional<double> number;
        std::optional<int> whole;
    } cases[] = {
        {"12", 12, 12},
        {" -7 ", -7, -7},
        {"+3", 3, 3},
        {"2.50", 2.5, {}},
        {"1e3", 1000, {}},
        {".5", 0.5, {}},
        {"1,234,567", 1234567, 1234567},
        {"1,5", {}, {}},
        {",123", {}, {}},
        {"3000000000", 3e9, {}},
        {"", {}, {}},
        {" ", {}, {}},
        {"+", {}, {}},
        {"+-5", {}, {}},
        {"12px", {}, {}},
        {"1 2", {}, {}},
        {"0x10", {}, {}},
        {"inf", {}, {}},
        {"-nan(0)", {}, {}},
        {"1e999", {}, {}},
    };
    for (const auto& [text, number, whole] : cases) {
        EXPECT_EQ(ParseNumber<double>(text), number) << text;
        EXPECT_EQ(ParseNumber<int>(text), whole) << text;
    }
}
