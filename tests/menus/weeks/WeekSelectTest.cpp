#include "menus/weeks/WeekSelect.h"

#include "content/LevelController.h"
#include "content/profile/PlayerSaveData.h"
#include "core/GameConstants.h"
#include "tests/content/Catalogues.h"

using namespace game;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

constexpr const char* scene = R"(<scene><object name="Weeks" active="false">
    <WeekSelect currentWeek="Name" highScore="Best" gStartGame="Start" gLockWeek="Lock" lockReason="Reason"
                tryWeekText="Advert" bannerAds="Soon" tWeekItemHolder="Posters" defaultItem="Default"/>
    <object name="Name"><Text/></object><object name="Best"><HighScore/><Text/></object>
    <object name="Start"/>
    <object name="Lock"><object name="Reason"><Text/></object><object name="Advert"><Text/><TextTranslatorUI/></object></object>
    <object name="Soon" active="false"><BannerAds text="."/><Text/></object>
    <object name="Posters"><object template="weekselect/Default" name="Default" active="false"/></object>
</object></scene>)";
constexpr const char* poster = R"(<object name="Poster"><WeekSelectItem listTrack="A, B, C"/>
    <object name="A"><Text/></object><object name="B"><Text/></object><object name="C"><Text/></object></object>)";

// Four weeks: the second can't be played upwards, and the last has no poster.
class Weeks : public testing::Test {
protected:
    Weeks() {
        const auto songs = Catalogue({{"a", 0}, {"b", 1}, {"c", 1}, {"d", 2}, {"e", 3}});
        for (Song& song : songs->listSong) {
            song.songName = song.singer = song.id;
            song.hasNoteUpMode = song.week != 1;
        }
        songs->listSong.back().weekId = "../songs/week3";
        level.PrepareListSong(songs);
        level.SetGameMode(GameMode::StoryMode);
        game.Open("Menu");
    }
    WeekSelect& Open(int week) {
        level.currentWeek = week;
        Scenes::Find<WeekSelect>(Search::IncludeInactive)->object().SetActive(true);
        return *WeekSelect::ins;
    }
    const std::string& Name() { return WeekSelect::ins->currentWeek->text; }
    std::string Poster() {  // with the songs on it
        game.Step();
        std::string shown;
        for (const auto& each : WeekSelect::ins->tWeekItemHolder->Children()) {
            if (!each->IsActive()) continue;
            shown += each->name + ":";
            for (const Ref<Text>& track : each->Get<WeekSelectItem>()->listTrack) {
                if (track->object().IsActive()) shown += " " + track->text;
            }
        }
        return shown;
    }

    Game game{{{"scenes/Menu.xml", scene},
               {"weekselect/Default.xml", poster},
               {"weekselect/week0.xml", poster},
               {"weekselect/week1.xml", poster},
               {"weekselect/week2.xml", poster}},
              World::Assets::OfTheGameButScenes};
    LevelController& level = Object::Create("Level").Add<LevelController>();
};

TEST_F(Weeks, AreSteppedThroughFromEitherEndToTheOther) {
    const auto steps = [&](void (WeekSelect::*step)()) {
        std::vector<std::string> names;
        for (int i = 0; i < 5; ++i) {
            (WeekSelect::ins.Get()->*step)();
            names.push_back(Name());
        }
        return names;
    };
    Open(0);
    EXPECT_THAT(steps(&WeekSelect::NextWeek), ElementsAre("B", "D", "E", "A", "B"));
    EXPECT_THAT(steps(&WeekSelect::PrevWeek), ElementsAre("A", "E", "D", "B", "A"));

    // Two weeks are announced. The first announcement belongs to the week that is there by now.
    BannerAds::listWeekBanner = {{.week = "e"}, {.week = "f"}};
    level.weekBannerCount = 2;
    EXPECT_THAT(steps(&WeekSelect::NextWeek), ElementsAre("B", "D", "E", "F", "A"));
    EXPECT_THAT(steps(&WeekSelect::PrevWeek), ElementsAre("F", "E", "D", "B", "A"));

    level.SetGameMode(GameMode::StoryModeNoteUp);
    level.weekBannerCount = 0;
    EXPECT_THAT(steps(&WeekSelect::NextWeek), ElementsAre("D", "E", "A", "D", "E"));
    EXPECT_THAT(steps(&WeekSelect::PrevWeek), ElementsAre("D", "A", "E", "D", "A"));
    level.currentWeek = 1;
    WeekSelect::ins->object().SetActive(false);
    WeekSelect::ins->object().SetActive(true);
    EXPECT_EQ(Name(), "D") << "there is nothing to show of the week that was left";
    WeekSelect::ins->SelectWeek(1);  // on the map, which has all weeks
    EXPECT_EQ(level.currentWeek, 2);

    level.listSong.clear();
    WeekSelect::ins->NextWeek();  // comes to an end
    EXPECT_THAT(game.problems, IsEmpty());
}

TEST_F(Weeks, OpenWithTheLastThatThePlayerHasReached) {
    level.UnlockWeek(1, GameMode::StoryMode);
    Open(LevelController::noWeek);
    EXPECT_EQ(Name(), "B");
    WeekSelect::ins->PrevWeek();
    WeekSelect::ins->object().SetActive(false);
    WeekSelect::ins->object().SetActive(true);
    EXPECT_EQ(Name(), "A") << "only at first: now it is the player's choice";

    for (const auto& [week, name] : {std::pair(0, "A"), {2, "D"}}) {
        game.Open("Menu");
        Open(week);
        EXPECT_EQ(Name(), name) << "the week of the last play";
    }
}

TEST_F(Weeks, AreAnnouncedAtMostWhileTheyAreHeldBack) {
    GameConstants::MAX_WEEKS_IN_GAME = 2;
    level.PrepareListSong();
    Open(3);  // an achievement of that week leads there
    EXPECT_EQ(Name(), "A");
    BannerAds::listWeekBanner = {{.week = "d"}, {.week = "soon"}};
    level.weekBannerCount = 2;
    WeekSelect::ins->SelectWeek(2);
    WeekSelect::ins->NextWeek();
    EXPECT_EQ(Name(), "SOON");
}

TEST_F(Weeks, SayWhatOpensThem) {
    PlayerSaveData::SetHighScore(GameMode::StoryMode, "week-week0", 4500);
    WeekSelect& weeks = Open(1);
    EXPECT_FALSE(weeks.gStartGame->IsActive());
    EXPECT_TRUE(weeks.gLockWeek->IsActive());
    EXPECT_EQ(weeks.lockReason->text, "Beat a to open this week");
    EXPECT_FALSE(weeks.highScore->object().IsActive());
    weeks.SelectWeek(0);
    EXPECT_TRUE(weeks.gStartGame->IsActive());
    EXPECT_FALSE(weeks.gLockWeek->IsActive());
    EXPECT_EQ(weeks.highScore->textUI->text, "High score: 4,500");
}

TEST_F(Weeks, SayWhatAnAdvertDoes) {
    for (const auto& [unlocks, text] : {std::pair(1, "UNLOCK"), std::pair(0, "TRY IT")}) {
        GameConstants::UNLOCK_WEEK_WITH_ADS = unlocks;
        game.Open("Menu");
        WeekSelect& weeks = Open(1);
        game.Step();
        EXPECT_EQ(weeks.tryWeekText->text, text);
    }
}

TEST_F(Weeks, ShowTheirPostersOnceTheyAreThere) {
    WeekSelect& weeks = Open(1);
    EXPECT_EQ(Poster(), "Poster(Clone): b c") << "the panel opens with it";

    weeks.NextWeek();
    EXPECT_EQ(Poster(), "Default: d") << "never the songs of one week under the picture of another";
    game.Step(10);
    weeks.NextWeek();
    game.Step(30);
    EXPECT_EQ(Poster(), "Default: e") << "the poster of the week that was left doesn't come any more";
    weeks.PrevWeek();
    game.Step(30);
    EXPECT_EQ(Poster(), "Poster(Clone): d");
    weeks.PrevWeek();
    EXPECT_EQ(Poster(), "Poster(Clone): b c") << "it has come already";
    EXPECT_THAT(game.problems, IsEmpty());
}

}  // namespace
