/*
 * Checks two ways to choose one of several things: tabs, where selecting one puts out its
 * neighbours, and a selector that steps through options by buttons. Both tests turn what is
 * visible into a short string, so that a check covers the whole row and not just the part that was
 * touched.
 */
#include "core/GameConstants.h"
#include "tests/Game.h"
#include "ui/CustomSelectOptionUI.h"
#include "ui/TabController.h"

using namespace game;

TEST(TabController, LetsOneTabBeSelected) {
    // Star stands outside Tabs, to show that the controller rules only the tabs below it. Tab 2
    // starts inactive and still has to obey.
    Game game({{"tab.xml", R"xml(<object><TabHeader listObjActive="Page" objInActive="Dark" text="."/><Text/>
                   <object name="Page" active="false"/><object name="Dark"/></object>)xml"},
               {"scenes/A.xml", R"xml(<scene>
        <object name="Tabs"><TabController/><object template="tab" name="1"/><object template="tab" name="2" active="false"/><object template="tab" name="3"/></object>
        <object template="tab" name="Star"/></scene>)xml"}});
    game.Open("A");
    game.Step();
    // Without this option tab 2 would be missing. The strings below rely on the tabs coming in the
    // order of the scene.
    const auto tabs = Scenes::FindAll<TabHeader>(Search::IncludeInactive);
    const auto select = [&](std::string_view name, bool value) {
        for (TabHeader* tab : tabs) {
            if (tab->object().name == name) tab->setActive(value);
        }
    };
    // The text colour decides whether a tab counts as selected, and its Page and Dark have to
    // agree with that.
    const auto selected = [&] {
        std::string names;
        for (const TabHeader* tab : tabs) {
            const bool isLit = tab->text->color == GameConstants::TAB_ACTIVE_TEXT_COLOR;
            EXPECT_EQ(tab->object().Find("Page")->IsActive(), isLit);
            EXPECT_EQ(tab->object().Find("Dark")->IsActive(), !isLit);
            if (isLit) names += tab->object().name + " ";
        }
        return names;
    };
    select("Star", true);
    select("2", true);
    EXPECT_EQ(selected(), "2 Star ");
    select("3", true);
    EXPECT_EQ(selected(), "3 Star ");
    select("Star", false);
    // Switching off the selected tab selects no other in its place.
    select("3", false);
    EXPECT_EQ(selected(), "");
}

TEST(CustomSelectOptionUI, GoesFromOptionToOption) {
    Game game({{"scenes/A.xml", R"xml(<scene><object name="Canvas"><Canvas/>
        <object template="ui/Selector"><CustomSelectOptionUI optionObjs="a, b, c" btnNext="Next" btnPrevious="Previous"/>
            <object name="Options"><object name="a"/><object name="b"/><object name="c"/></object></object></object></scene>)xml"}},
              World::Assets::OfTheGameButScenes);
    game.Open("A");
    game.Step();
    auto& selector = *Scenes::Find<CustomSelectOptionUI>();
    std::string told;
    selector.onNextAction = [&](int index) { told += Format(">{0}", index); };
    selector.onPreviousAction = [&](int index) { told += Format("<{0}", index); };
    // Gives the shown option between the buttons that are shown: a> is the first option, with no
    // way back.
    const auto look = [&] {
        std::string shown;
        for (const auto& each : selector.optionObjs) shown += each->IsActive() ? each->name : "";
        return (selector.btnPrevious->IsActive() ? "<" : "") + shown + (selector.btnNext->IsActive() ? ">" : "");
    };
    EXPECT_EQ(look(), "a>");
    selector.btnNext->Click();
    EXPECT_EQ(look(), "<b>");
    selector.Next();
    // Already at c, so without the loop this goes nowhere and is not told to the callback either.
    selector.Next();
    EXPECT_EQ(look(), "<c");
    selector.isCircleLoop = true;
    // In a loop c is followed by a, and both buttons stay even at the ends.
    selector.Next();
    EXPECT_EQ(look(), "<a>");
    selector.btnPrevious->Click();
    // Indices run from 0 to 2. With 3 the selector keeps c, which the click before had reached,
    // and tells nobody.
    selector.SetCurrentSelection(3);
    EXPECT_EQ(look(), "<c>");
    EXPECT_EQ(told, ">1>2>0<2");
    // The loop is still on, so going round has to cope with a count of 0.
    selector.optionObjs.clear();
    selector.Next();
    EXPECT_EQ(told, ">1>2>0<2") << "there is nothing to go to";
}
