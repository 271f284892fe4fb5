#include "core/CommonUtils.h"

#include "engine/objects/Describe.h"
#include "tests/Game.h"

using namespace game;
using testing::SizeIs;

namespace {

class Cell : public Component {};
DESCRIBE(Cell, BASE(Component))

}  // namespace

TEST(CommonUtils, KeepFileNamesHarmless) {
    EXPECT_EQ(CommonUtils::KeepNameCharacters("https://x.example/a-b_c.png?v=1"), "httpsx.exampleab_c.pngv1");
    EXPECT_EQ(CommonUtils::KeepNameCharacters("Đà 🎵"), "");
}

TEST(CommonUtils, CountInOrder) {
    const std::pair<int, const char*> cases[] = {{1, "1st"}, {2, "2nd"},   {3, "3rd"},
                                                 {4, "4th"}, {11, "11th"}, {21, "21th"}};
    for (const auto& [number, text] : cases) EXPECT_EQ(CommonUtils::OrdinalText(number), text);
    EXPECT_THROW(CommonUtils::OrdinalText(0), std::invalid_argument);
}

TEST(CommonUtils, CompareGoalsStrictly) {
    struct Case {
        CompareMode mode;
        bool less, equal, more;
        const char* text;
    };
    const Case cases[] = {{CompareMode::EQUALS, false, true, false, "="},
                          {CompareMode::LESS_THAN, true, false, false, "<"},
                          {CompareMode::MORE_THAN, false, false, true, ">"},
                          {static_cast<CompareMode>(7), false, true, false, "="}};
    for (const auto& [mode, less, equal, more, text] : cases) {
        EXPECT_EQ(CommonUtils::Compare(mode, 4, 5), less);
        EXPECT_EQ(CommonUtils::Compare(mode, 5, 5), equal);
        EXPECT_EQ(CommonUtils::Compare(mode, 97.6f, 97.5f), more);
        EXPECT_FALSE(CommonUtils::Compare(mode, std::nanf(""), 5.0f));
        EXPECT_EQ(CommonUtils::CompareModeText(mode), text);
    }
    EXPECT_EQ(CommonUtils::CompareModeText(CompareMode::LESS_THAN, "#FF0000"), "<color=#FF0000><</color>");
}

TEST(CommonUtils, ClearAListForItsNextCells) {
    Game game({{"scenes/A.xml", R"(<scene>
        <object name="List" scale="2 2 2"><object name="Title"/><object name="Row"><object name="Cell"><Cell/></object></object>
            <object name="Template" active="false"><Cell/></object></object>
        <object name="New"><Cell/></object>
    </scene>)"}});
    game.Open("A");
    Object& list = *Scenes::FindObject("List");
    CommonUtils::DestroyObjectsWith<Cell>(list);
    game.Step();
    EXPECT_THAT(list.Children(), SizeIs(3));
    EXPECT_TRUE(list.Find("Row")->Children().empty());
    EXPECT_TRUE(list.Find("Template")) << "what is hidden stays";

    Object& cell = *Scenes::FindObject("New");
    CommonUtils::AttachResetScale(cell, &list);
    EXPECT_EQ(cell.Parent(), &list);
    EXPECT_EQ(cell.scale, Vector3(1, 1, 1)) << "it is drawn as large as the other cells";
    CommonUtils::RemoveComponent<Cell>(cell);
    CommonUtils::RemoveComponent<Cell>(cell);
    EXPECT_FALSE(cell.Get<Cell>());

    CommonUtils::DestroyChildren(list);
    game.Step();
    EXPECT_TRUE(list.Children().empty());
}

TEST(CommonUtils, AClearedButtonCallsOnlyItsNextListener) {
    Game game({{"scenes/A.xml", R"xml(<scene>
        <object name="Lock"/><object name="Play"><Button onClick="Lock/SetActive(false)"/></object>
    </scene>)xml"}});
    game.Open("A");
    Button& button = *Scenes::FindObject("Play")->Get<Button>();
    int before = 0, after = 0;
    button.onClick.Add(button, [&] { ++before; });
    CommonUtils::ClearButtonListeners(button);
    button.onClick.Add(button, [&] { ++after; });
    button.Click();
    EXPECT_TRUE(Scenes::FindObject("Lock"));
    EXPECT_EQ(before, 0);
    EXPECT_EQ(after, 1);
}
