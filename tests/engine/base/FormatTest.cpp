#include "engine/base/Format.h"

#include <gtest/gtest.h>

using engine::Format;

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
        {Format("{0}", 97.53f), "97.53"},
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
