#include "engine/base/Color.h"

#include <gtest/gtest.h>

using engine::Color;

TEST(Color, IsReadAsOnWebPages) {
    EXPECT_EQ(Color::Parse("#F0a"), (Color{1, 0, 170 / 255.0f}));
    EXPECT_EQ(Color::Parse("#FF000080"), (Color{1, 0, 0, 128 / 255.0f}));
    EXPECT_EQ(Color::Parse("Teal"), (Color{0, 0.5f, 0.5f}));
    for (const char* text : {"", "#", "#12345", "#GGG", "FF0000", "redd"}) EXPECT_EQ(Color::Parse(text), std::nullopt);
    EXPECT_EQ((Color{2, 0.5f, -1}).Hex(), "FF8000");
}
