// What a play brings, from its first note to the notice on its result.
#include "battle/hud/GameUI.h"
#include "battle/notes/OnTapSprite.h"
#include "content/profile/AchievementProgressStore.h"
#include "content/profile/PlayerSaveData.h"
#include "content/profile/ServiceRegistry.h"
#include "engine/storage/Resources.h"
#include "meta/achievements/AchievementEventHandler.h"
#include "meta/achievements/AchievementNotificationItemController.h"
#include "tests/WholePlay.h"

using namespace game;

namespace {

using enum GameMode;
using Hit = Fingers::Hit;

struct Play {
    const char* achievement;
    GameMode mode = FreePlay;
    const char* song = "spin-cycle";
    DifficultMode difficulty = DifficultMode::normal;
    Hit (*plan)(const BoxBase&) = [](const BoxBase&) { return Hit(); };
};
const Play plays[] = {
    {"rising-notes", FreePlayNoteUp},
    {"it-takes-two", TwoBopster},
    {"on-a-roll", SkylaneFreePlay},
    {"balloon-season", FreePlayShottingGame},
    {"compliments", Food},
    {"widescreen", FreePlayLandscape},
    {"is-this-on", CharacterTest},
    {"opening-act", CharacterTestV2},
    {"no-talking", FreePlay, "late-show"},
    {"squeaky-clean"},
    {"not-a-scratch", FreePlay, "cold-wash", DifficultMode::hard},
    {"one-percent", FreePlay, "last-tram", DifficultMode::hell},
    {"who-needs-four", FreePlay, "spin-cycle", DifficultMode::easy,
     [](const BoxBase& note) { return Hit{.never = note.lane == 3}; }},
    {"freestyle", FreePlay, "spin-cycle", DifficultMode::normal,
     [](const BoxBase& note) { return Hit{.never = note.boxID % 5 < 2}; }},
    {"by-a-hair", FreePlay, "spin-cycle", DifficultMode::normal, [](const BoxBase&) { return Hit{.late = 0.13f}; }},
    {"fashionably-late", FreePlay, "spin-cycle", DifficultMode::normal,
     [](const BoxBase& note) { return Hit{.late = note.boxID % 2 ? 0.1f : 0}; }},
};

class EarnedByPlaying : public WholePlay, public testing::WithParamInterface<Play> {
protected:
    EarnedByPlaying() { Instantiate(Resources::Load<Template>("menus/achievements/Handler")->Root()); }

    // Who taps a thing above the notes plays none, and the notice waits for the end of the song.
    void TapInSong(const char* song, std::string_view name, const char* achievement) {
        Start(FreePlay, DifficultMode::normal, song);
        StepUntil([] { return Scenes::Find<OnTapSprite>() != nullptr; });
        const Object& thing = Scenes::Find<OnTapSprite>()->object();
        ASSERT_EQ(thing.name, name);
        const Vector2 place = play->mainCamera->WorldToScreen(thing.WorldPosition());
        Input::FeedTouch(9, TouchPhase::Began, place);
        game.Step();
        Input::FeedTouch(9, TouchPhase::Ended, place);
        game.Step(3);
        EXPECT_TRUE(Has(achievement));
        EXPECT_EQ(play->missCount, 0);
        EXPECT_FALSE(Scenes::Find<AchievementNotificationItemController>());
        PlayToTheEnd();
        game.Step(20);
        EXPECT_TRUE(Scenes::Find<AchievementNotificationItemController>());
    }

    void Lose() {
        StepUntil([&] { return play->HasEnded(); });
        GiveUp();
        PlayToTheEnd();
        game.Step(5);
    }

    static std::string Reached() {
        std::string all;
        for (const auto& each : AchievementEventHandler::Instance().achievementCollection->AllAchievements()) {
            if (each->Collected()) all += each->id + " ";
        }
        return all;
    }
    // For those that need several plays.
    static void ExpectNothingCounted() {
        for (const auto& each : AchievementEventHandler::Instance().achievementCollection->AllAchievements()) {
            EXPECT_EQ(each->Progress().Current, 0) << each->id;
        }
    }
    bool Has(const char* achievement) {
        return ServiceRegistry::Instance().AchievementStorage().IsCollected(achievement);
    }
};

TEST_P(EarnedByPlaying, IsEachAchievement) {
    const Play& each = GetParam();
    Start(each.mode, each.difficulty, each.song);
    fingers->plan = each.plan;
    PlayToTheEnd();
    game.Step(5);
    EXPECT_TRUE(Has(each.achievement));
}

TEST_F(EarnedByPlaying, AreTwoAtOnceWithNotesThatRiseOnAWideScreen) {
    Start(FreePlayNoteUpLandscape, DifficultMode::normal, "spin-cycle");
    PlayToTheEnd();
    game.Step(5);
    EXPECT_TRUE(Has("widescreen") && Has("rising-notes"));
}

TEST_F(EarnedByPlaying, IsSomethingByLosingToo) {
    Start(FreePlay, DifficultMode::hard, "spin-cycle");
    fingers->plan = [](const BoxBase&) { return Hit{.never = true}; };
    Lose();
    EXPECT_TRUE(Has("worse-things") && Has("moral-support"));
    EXPECT_FALSE(Has("first-win"));
}

TEST_F(EarnedByPlaying, IsSomethingByLosingEvenForWhoStartsAgainAtOnce) {
    Start(FreePlay, DifficultMode::hard, "spin-cycle");
    fingers->plan = [](const BoxBase&) { return Hit{.never = true}; };
    StepUntil([&] { return Scenes::Find<GameUI>()->gGameOver->IsActive(); });
    Scenes::Find<GameUI>()->OnBtnReplayClick();
    game.Step(5);
    EXPECT_TRUE(Has("worse-things"));
}

TEST_F(EarnedByPlaying, IsNoMealByLeavingHungry) {
    Start(Food);
    fingers->plan = [](const BoxBase&) { return Hit{.never = true}; };
    Lose();
    EXPECT_FALSE(Has("compliments"));
}

TEST_F(EarnedByPlaying, IsNothingByIdlenessForWhoHasRolledABall) {
    Start(SkylaneFreePlay, DifficultMode::normal, "spin-cycle");
    fingers->plan = [](const BoxBase& note) { return Hit{.never = note.noteStartTime > 25}; };
    Lose();
    EXPECT_TRUE(Has("worse-things"));
    EXPECT_FALSE(Has("moral-support"));
}

TEST_F(EarnedByPlaying, IsNothingForIdlenessWhereNobodyCanLose) {
    Start(TwoBopster, DifficultMode::hard, "late-show");
    for (const char* song : {"late-show", "last-tram"}) {
        LevelController::ins->StartGame(TwoBopster, song, false);
        Open(TwoBopster);
        fingers->plan = [](const BoxBase&) { return Hit{.never = true}; };
        PlayToTheEnd();
        game.Step(5);
    }
    EXPECT_EQ(Reached(), "it-takes-two ");
    ExpectNothingCounted();
}

TEST_F(EarnedByPlaying, IsNothingButThatOfTheModeWhereNotesWait) {
    Start(CharacterTestV2, DifficultMode::hard, "last-tram");
    PlayToTheEnd();
    game.Step(5);
    EXPECT_EQ(Reached(), "opening-act ");
    ExpectNothingCounted();
}

TEST_F(EarnedByPlaying, IsSomethingWithTheDiscoBall) { TapInSong("cold-wash", "Ball", "hands-off"); }
TEST_F(EarnedByPlaying, IsSomethingWithTheWhale) { TapInSong("going-up", "Whale", "whale-watching"); }

TEST_F(EarnedByPlaying, IsNothingByWatchingABot) {
    Start(FreePlay, DifficultMode::normal, "spin-cycle");
    LevelController::ins->isBotPlay = true;
    fingers->plan = [](const BoxBase&) { return Hit{.never = true}; };
    PlayToTheEnd();
    game.Step(5);
    for (const auto& each : AchievementEventHandler::Instance().achievementCollection->AllAchievements()) {
        EXPECT_FALSE(each->Collected()) << each->id;
        EXPECT_EQ(each->Progress().Current, 0) << each->id;
    }
}

// Perfect fingers, with the notes of "Spin Cycle", which takes 102 seconds and pays 8 coins.
TEST_F(EarnedByPlaying, IsAShareOfTheCoinsAndNothingElseWithMusicOfOnesOwn) {
    Start(FreePlay, DifficultMode::normal, "spin-cycle");
    for (const auto& [seconds, coins] : {std::pair(2, 0), {30, 2}, {120, 8}, {600, 8}}) {
        LevelController::ins->customAudioClip =
            std::make_shared<AudioClip>(std::vector<std::int16_t>(static_cast<std::size_t>(seconds) * 8000), 1, 8000);
        const int before = PlayerSaveData::GetCoin();
        Open(FreePlay);
        PlayToTheEnd();
        game.Step(5);
        EXPECT_EQ(PlayerSaveData::GetCoin() - before, coins) << seconds;
        EXPECT_EQ(Reached(), "") << seconds;
    }
}

INSTANTIATE_TEST_SUITE_P(Of, EarnedByPlaying, testing::ValuesIn(plays), [](const auto& test) {
    std::string name = test.param.achievement;
    std::erase(name, '-');
    return name;
});

}  // namespace
