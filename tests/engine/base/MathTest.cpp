#include "engine/base/Math.h"

#include <gtest/gtest.h>

#include <cstdint>

using namespace engine;

TEST(Truncate, StaysInsideOfItsType) {
    EXPECT_EQ(Truncate<int>(-2.9), -2);
    EXPECT_EQ(Truncate<int>(1e20), std::numeric_limits<int>::max());
    EXPECT_EQ(Truncate<std::int64_t>(-1e30), std::numeric_limits<std::int64_t>::min());
    EXPECT_EQ(Truncate<std::uint8_t>(-1), 0);
    EXPECT_EQ(Truncate<int>(std::nan("")), 0);
}
