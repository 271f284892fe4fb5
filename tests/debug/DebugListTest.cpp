#include "debug/DebugList.h"

#include "battle/GameController.h"
#include "content/LevelController.h"
#include "content/characters/SelectedCharacterResource.h"
#include "content/profile/ChallengeStorage.h"
#include "content/profile/GameClock.h"
#include "content/profile/PlayerDataStore.h"
#include "content/profile/PlayerSaveData.h"
#include "content/profile/ServiceRegistry.h"
#include "engine/services/Console.h"
#include "engine/services/ServiceSettings.h"
#include "engine/storage/Preferences.h"
#include "tests/content/Catalogues.h"

using namespace game;
using testing::IsEmpty;

namespace {

struct Commands : testing::Test {
    Game game{{}, World::Assets::OfTheGame};
    LevelController& level = Object::Create("Selection").Add<LevelController>();

    void SetUp() override {
        level.PrepareListSong(Catalogue({{"a", 0}, {"b", 1}, {"c", 3}}));
        level.weeksInfo.back().week = 3;
        DebugList::Instance();
        game.Step();
    }
    void TearDown() override { EXPECT_THAT(game.problems, IsEmpty()); }
    static void Run(const char* line) { Scenes::Find<Console>()->Run(line); }
    // "0co" stands for a week that is complete and open.
    std::string Weeks(GameMode mode) const {
        std::string weeks;
        for (const WeekInfo& week : level.weeksInfo) {
            weeks += Format("{0}{1}{2} ", week.week, PlayerSaveData::IsWeekComplete(mode, week.weekId) ? "c" : "",
                            PlayerSaveData::IsWeekUnlock(mode, week.weekId) ? "o" : "");
        }
        return weeks;
    }
};

TEST_F(Commands, OpenWeeksUpToOneInTheirModeOnly) {
    const IPlayerDataStore& store = ServiceRegistry::Instance().UserDataStorage();
    Run("uw -1");
    EXPECT_EQ(store.GetStoryWeekUnlock(), -1);
    EXPECT_EQ(Weeks(GameMode::StoryMode), "0 1 3 ");
    Run("uw 2");
    EXPECT_EQ(store.GetStoryWeekUnlock(), 2);
    EXPECT_EQ(Weeks(GameMode::StoryMode), "0co 1co 3 ");
    EXPECT_EQ(Weeks(GameMode::StoryModeNoteUp), "0 1 3 ");
    Run("un 0");
    EXPECT_EQ(Weeks(GameMode::StoryModeNoteUp), "0co 1 3 ");
}

TEST_F(Commands, ChangeAndTellWhatThePlayerHas) {
    Run("kc 0");
    EXPECT_TRUE(Health::notDie);
    Run("kc -1");
    EXPECT_FALSE(Health::notDie);
    Run("dsc 777");
    EXPECT_EQ(PlayerSaveData::GetCoin(), 777);
    Run("uac");
    EXPECT_TRUE(ServiceRegistry::Instance().ChallengeStorage().IsAllUnlocked());
    Run("sc");
    EXPECT_TRUE(level.isSwapCharacter);
    Preferences::SetText("word", "hello");
    Run("dgpp word");
    EXPECT_TRUE(Log::Recent().ends_with("(int)word=0\n(float)word=0\n(string)word=hello\n")) << Log::Recent();
}

TEST_F(Commands, MoveTheClockOfTheGame) {
    ServiceSettings::Set("application.development", "true");
    Run("dct 24/12/2031 18:00:00");
    Run("dct 12/24/2031");
    EXPECT_EQ(GameClock::Now().Midnight(), (Date{2031, 12, 24})) << "the second one is no time";
    Run("drt");
    EXPECT_NEAR(static_cast<double>(GameClock::Now().SecondsSince(Date::Now())), 0, 1);
}

TEST_F(Commands, UnlockAllOfOneKind) {
    const std::pair<const char*, const char*> cases[] = {
        {"duac 0", "BF character"}, {"duac 1", "GF character"}, {"duac 2", "OP character"},
        {"duac 3", "note theme"},   {"duac 4", "custom map"},   {"duac 5", "custom song"},
        {"duac 6", "health bar"},   {"duac 7", "touch effect"}, {"duac 8", "combotext"},
    };
    for (const auto& [command, kind] : cases) {
        Run(command);
        EXPECT_TRUE(Log::Recent().ends_with(Format("Unlock all {0}\n", kind)));
    }
    Run("duac 9");
    EXPECT_TRUE(Log::Recent().ends_with("> duac 9\n"));
    for (const auto& singer : SelectedCharacterResource::Instance().opponents->Resources()) {
        EXPECT_TRUE(PlayerSaveData::IsItemUnlocked("OP-", singer->Id())) << singer->Id();
    }
    EXPECT_TRUE(PlayerSaveData::IsItemUnlocked("MAP-", "c") && PlayerSaveData::IsItemUnlocked("SONG-", "c"));
}

}  // namespace
