#include "engine/text/TextLayout.h"

#include <unistd.h>

#include <filesystem>
#include <optional>

#include "engine/base/Text.h"
#include "engine/storage/Resources.h"
#include "engine/text/GlyphAtlas.h"
#include "tests/engine/World.h"

using namespace engine;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

float WidthOf(const std::string& text) {
    TextLayout layout;
    layout.Set(text, {});
    return layout.Size().x;
}

// The letters of each line, for a text without tags.
std::vector<std::string> LinesOf(const std::string& text, float width) {
    TextLayout layout;
    layout.Set(text, {.width = width});
    std::vector<std::string> lines;
    for (const auto& line : layout.Lines()) {
        const int end = &line == &layout.Lines().back() ? layout.LetterCount() : (&line)[1].firstLetter;
        std::string_view rest = text;
        for (int i = 0; i < line.firstLetter; ++i) TakeCharacter(rest);
        const std::string_view begin = rest;
        for (int i = line.firstLetter; i < end; ++i) TakeCharacter(rest);
        lines.emplace_back(begin.substr(0, begin.size() - rest.size()));
    }
    return lines;
}

TEST(TextLayout, BreaksLinesWhereTheirScriptDoes) {
    World world;
    const auto upTo = [](const char* text) { return WidthOf(text); };
    EXPECT_THAT(LinesOf("one two three", upTo("one two thre")), ElementsAre("one two ", "three"));
    EXPECT_THAT(LinesOf("one two", upTo("one two")), ElementsAre("one two")) << "it fits into its own width";
    EXPECT_THAT(LinesOf("a\n\nb", 0), ElementsAre("a\n", "\n", "b"));
    EXPECT_THAT(LinesOf("unbreakable", upTo("unbreak")), ElementsAre("unbreak", "able"));
    EXPECT_THAT(LinesOf("a WWWW", upTo("a WWW")), ElementsAre("a ", "WWW", "W")) << "too long on its own line, too";
    EXPECT_THAT(LinesOf("確認を押す。", upTo("確認を押す")), ElementsAre("確認を押", "す。"))
        << "no line starts with a full stop";
    EXPECT_THAT(LinesOf("曲「夜」", upTo("曲「夜")), ElementsAre("曲", "「夜」"))
        << "nor does one end with an opening bracket";
    EXPECT_THAT(LinesOf("모드를 열려면", upTo("모드를 열려")), ElementsAre("모드를 ", "열려면"));
    EXPECT_THAT(world.problems, IsEmpty());
}

TEST(TextLayout, ShowsAllScriptsInOneText) {
    World world;
    TextLayout layout;
    layout.Set("Ếch Ặ Жук かな 漢字 한글 简体 ★", {.bold = true});
    for (const auto& line : layout.Lines()) {
        for (const auto& glyph : layout.GlyphsOf(line))
            EXPECT_NE(glyph.id, 0u) << "no letter for number " << glyph.letter;
    }
    EXPECT_EQ(Resources::Load<Font>("Arial.ttf"), Font::BuiltIn());
    EXPECT_THAT(world.problems, IsEmpty());
}

TEST(TextLayout, ColoursWhatStandsBetweenTags) {
    World world;
    TextLayout layout;
    const auto colors = [&](const char* text) {
        layout.Set(text, {});
        std::string colors;
        for (const auto& glyph : layout.GlyphsOf(layout.Lines()[0]))
            colors += glyph.color ? glyph.color->Hex() + " " : "- ";
        return colors;
    };
    EXPECT_EQ(colors("a<color=#FF0000>b<color=lime>c</color>d</color>e"), "- FF0000 00FF00 FF0000 - ");
    EXPECT_EQ(layout.LetterCount(), 5);
    EXPECT_EQ(colors("<color=#oops>a</color></color>b"), "- - ") << "a broken translation still reads";
    EXPECT_EQ(colors("1<2"), "- - - ");
    EXPECT_EQ(colors("<color=a"), "- - - - - - - - ");
}

TEST(GlyphAtlas, TellsFontsApartThatCameOneAfterTheOther) {
    World world;
    std::array<Rect, 2> places;
    std::optional<Face> face;  // the second font lies where the first one was
    for (const int run : {0, 1}) {
        const auto fonts = {"/usr/share/fonts/truetype/noto/NotoSans-Regular.ttf",
                            "/usr/share/fonts/truetype/noto/NotoSans-Bold.ttf"};
        face.emplace(fonts.begin()[run]);
        places[static_cast<std::size_t>(run)] = GlyphAtlas::Get(*face, 50, {.size = 40}).uv;
    }
    EXPECT_NE(places[0], places[1]);
}

// As one may be that root has copied to the fonts of the system.
TEST(Font, IsFoundBesideAFolderThatMayNotBeRead) {
    const World world({{"fonts/private/some.txt", ""}});
    const std::filesystem::path folder = Resources::Folder() + "/fonts/private";
    std::filesystem::permissions(folder, std::filesystem::perms::none);
    const uid_t user = geteuid();
    if (user == 0 && seteuid(65534) != 0) GTEST_SKIP() << "root may read everything";
    float width = 0;
    EXPECT_NO_THROW(width = WidthOf("Hello"));
    ASSERT_EQ(seteuid(user), 0);
    std::filesystem::permissions(folder, std::filesystem::perms::owner_all);
    EXPECT_GT(width, 0);
}

TEST(Font, TakesTheNextBestForABrokenFile) {
    World world({{"fonts/NotoSans-Regular.ttf", "no font at all"}});
    EXPECT_GT(WidthOf("Hello"), 0);
    EXPECT_THAT(world.problems, ElementsAre(HasSubstr("fonts/NotoSans-Regular.ttf")));
}

}  // namespace
