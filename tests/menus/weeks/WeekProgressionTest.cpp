#include "menus/weeks/WeekProgressionUI.h"

#include "content/LevelController.h"
#include "content/profile/PlayerSaveData.h"
#include "core/GameConstants.h"
#include "tests/content/Catalogues.h"

using namespace game;

namespace {

constexpr Color OPEN{0, 200 / 255.0f, 1, 1};

// The map of the weeks 0 to 6. Both 1 and 3 follow week 0, and only week 3 follows week 1.
class WeekMap : public testing::Test {
protected:
    WeekMap() {
        auto catalogue = Catalogue({{"a", 0}, {"b", 1}, {"c", 2}, {"d", 3}, {"e", 4}, {"f", 5}, {"g", 6}});
        catalogue->weeksRelationships = {{"week0", {"week1", "week3"}, {}, {"week1", "week3"}},
                                         {"week1", {"week3"}, {}, {"week3"}}};
        GameConstants::MAX_WEEKS_IN_GAME = 6;
        level.PrepareListSong(catalogue);
        level.SetGameMode(GameMode::StoryMode);
    }
    WeekProgressionUI& Open(int week) {
        level.currentWeek = week;
        game.Open("Map");
        game.Step();
        return *WeekProgressionUI::ins;
    }
    void Wait(float seconds) { game.Step(static_cast<int>(seconds * 60) + 1); }
    static WeekProgressionItem& Item(int week) {
        return *WeekProgressionUI::ins->weekContainer->Children()[week]->Get<WeekProgressionItem>();
    }
    static std::string Look() {
        std::string look;
        for (const auto* item : Scenes::FindAll<WeekProgressionItem>()) {
            look += Format(" {0}", item->week);
            if (item->lockIcon->color.a == 1) look += "locked";
            if (item->clearIcon->color.a == 1) look += "cleared";
            if (item->border->IsActive()) look += "*";
        }
        return look;
    }
    // From the middle of the item: the end of each piece, and whether the path is open.
    static std::string Path(int week, int path) {
        std::string text;
        for (const auto& piece : Item(week).linePaths[path]->object().Children()) {
            const Color color = piece->Get<Image>()->color;
            text += Format(" {0:0}x{1:0}", piece->Size().x, piece->Size().y) + (color == OPEN ? "" : "closed");
        }
        return text;
    }

    Game game{{{"scenes/Map.xml",
                "<scene><object name=\"Canvas\"><Canvas/><object template=\"menus/weeks/WeekMap\"/></object></scene>"}},
              World::Assets::OfTheGameButScenes};
    LevelController& level = Object::Create("Level").Add<LevelController>();
};

TEST_F(WeekMap, ShowsHowFarThePlayerHasCome) {
    PlayerSaveData::SetWeekComplete(GameMode::StoryMode, "week0", 1);
    PlayerSaveData::SetWeekUnlock(GameMode::StoryModeNoteUp, "week1", 1);
    WeekProgressionUI& map = Open(0);
    EXPECT_EQ(Look(), " 0cleared* 1locked 2locked 3locked 4locked 5locked 6locked");
    PlayerSaveData::SetWeekUnlock(GameMode::StoryMode, "week1", 1);
    level.currentWeek = 3;
    map.object().SetActive(false);
    map.object().SetActive(true);
    EXPECT_EQ(Look(), " 0cleared 1 2locked 3locked* 4locked 5locked 6locked");
    EXPECT_EQ(map.scrollRect->position.x, 0.5f);
    level.gameMode = GameMode::StoryModeNoteUp;
    map.ScrollToWeek(8, 0.2f);
    Wait(0.3f);
    EXPECT_EQ(Look(), " 0 1 2locked 3locked 4locked 5locked 6locked");
    EXPECT_EQ(map.scrollRect->position.x, 1);
}

// One can be downloaded while the panel is closed, or open.
TEST_F(WeekMap, HasTheWeeksOfANewerCatalogue) {
    WeekProgressionUI& map = Open(0);
    const Object* first = &Item(0).object();
    const auto openAgain = [&] {
        map.object().SetActive(false);
        map.object().SetActive(true);
    };
    openAgain();
    EXPECT_EQ(&Item(0).object(), first);
    level.PrepareListSong(Catalogue({{"new", 0}, {"a", 1}}));
    openAgain();
    EXPECT_EQ(Look(), " 0* 1locked");
    EXPECT_EQ(Path(0, 0), " 172x20closed");
}

TEST_F(WeekMap, StandsStillWithASingleWeek) {
    level.PrepareListSong(Catalogue({{"a", 0}}));
    EXPECT_EQ(Open(0).scrollRect->position.x, 0);
}

TEST_F(WeekMap, LeadsToTheNeighbourAndAroundThoseBetween) {
    PlayerSaveData::SetWeekUnlock(GameMode::StoryMode, "week3", 1);
    Open(0);
    EXPECT_EQ(Path(0, 0), " 172x20closed");
    EXPECT_EQ(Path(0, 1), " 10x68 516x10 10x68");
    EXPECT_EQ(Path(1, 0), "");
    EXPECT_EQ(Path(1, 1), " 10x68 344x10 10x68");
    EXPECT_TRUE(Item(0).linePaths[1]->IsActive());
    EXPECT_FALSE(Item(1).linePaths[1]->IsActive()) << "only the current week shows them";
}

TEST_F(WeekMap, OpensWhatFollowsAClearedWeek) {
    WeekProgressionUI& map = Open(0);
    map.PlayAnimUnlockNextWeek();
    Wait(0.5f);
    EXPECT_EQ(Look(), " 0cleared* 1 2locked 3locked 4locked 5locked 6locked") << "one after another";
    Wait(0.6f);
    EXPECT_EQ(Look(), " 0cleared* 1 2locked 3 4locked 5locked 6locked");
    EXPECT_EQ(Item(0).container->scale.x, 1);
    EXPECT_EQ(Item(1).container->scale.x, 1.1f);
    EXPECT_EQ(Item(3).container->scale.x, 1.1f);
    EXPECT_EQ(Path(0, 0) + Path(0, 1), " 172x20 10x68 516x10 10x68");
    map.PlayAnimClearWeek(3);
    Wait(0.2f);
    EXPECT_GT(Item(3).weekIcon->object().scale.x, 1.4f);
    Wait(0.3f);
    EXPECT_EQ(Item(3).weekIcon->object().scale.x, 1);
}

}  // namespace
