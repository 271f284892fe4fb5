#include "engine/base/Text.h"

#include <gtest/gtest.h>

using namespace engine;

TEST(Text, ChangesCaseInEveryScript) {
    EXPECT_EQ(UpperCase("đường phố ß Привет żółw 歌 1"), "ĐƯỜNG PHỐ ß ПРИВЕТ ŻÓŁW 歌 1");
    EXPECT_EQ(LowerCase("ĐƯỜNG PHỐ ПРИВЕТ ẤN"), "đường phố привет ấn");
}

TEST(Text, SplitsAndJoinsAgain) {
    const std::pair<std::string, std::vector<std::string>> cases[] = {
        {"", {}}, {"a", {"a"}}, {"a,b", {"a", "b"}}, {"a,,b", {"a", "", "b"}}, {",a,", {"", "a", ""}},
    };
    for (const auto& [text, parts] : cases) {
        EXPECT_EQ(Split(text, ','), parts) << text;
        EXPECT_EQ(Join(parts, ','), text);
    }
}

TEST(Text, ReplacesEscapes) {
    const std::pair<std::string, std::string> cases[] = {
        {R"(one\ntwo\tthree)", "one\ntwo\tthree"},
        {R"(\u0110i\u1EC7n \x41)", "Điện A"},
        {R"(\uD83C\uDFB5)", "🎵"},
        {R"(\\n \. \")", "\\n . \""},
        {R"(\u12 \xZ)", "u12 xZ"},
        {R"(\uD83C!)", "\uFFFD!"},
        {"\\", ""},
    };
    for (const auto& [written, meant] : cases) EXPECT_EQ(Unescape(written), meant) << written;
}

TEST(Text, TakesInvalidBytesOneByOne) {
    for (std::string_view broken : {"\x80", "\xC3", "\xC0\x80", "\xED\xA0\x80", "\xF4\x90\x80\x80", "\xE1\x80"}) {
        std::string_view text = broken;
        EXPECT_EQ(TakeCharacter(text), 0xFFFDu);
        EXPECT_EQ(text.size(), broken.size() - 1);
    }
    std::string_view text = "€𝄞";
    EXPECT_EQ(TakeCharacter(text), 0x20ACu);
    EXPECT_EQ(TakeCharacter(text), 0x1D11Eu);
    EXPECT_TRUE(text.empty());
}
