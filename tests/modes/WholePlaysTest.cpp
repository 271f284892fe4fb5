// Every way to play, whole: from its scene to its result, by those who play well and by those who don't.
#include "content/profile/PlayerSaveData.h"
#include "core/settings/SettingController.h"
#include "debug/DebugMusicTimebar.h"
#include "engine/interface/Button.h"
#include "engine/window/Screen.h"
#include "modes/two/TwoPlayerMatch.h"
#include "online/AdsManager.h"
#include "tests/HeardPlay.h"
#include "tests/StillTapping.h"

using namespace game;

namespace {

struct Row {
    const char* name;
    GameMode mode;
    const char* song = "tutorial";
    int coins = 6;          // for a win
    bool canBeLost = true;  // and be revived
    bool waits = false;     // for the player: nothing can be missed
    PlayResult givenUp = PlayResult::LOSE;
};

void PrintTo(const Row& row, std::ostream* out) { *out << row.name; }

using enum GameMode;
const Row rows[] = {
    {"FreePlay", FreePlay},
    {"Story", StoryMode, "cold-wash", 8},
    {"NoteUp", FreePlayNoteUp},
    {"NoteUpStory", StoryModeNoteUp, "cold-wash", 8},
    {"NoteUpWeek", StoryModeNoteUp, "tutorial", 2 * 6},  // for the song, and for the week that it is
    {"TwoPlayers", TwoBopster, "spin-cycle", 0, false},
    {"Landscape", FreePlayLandscape, "tutorial"},
    {"LandscapeNoteUp", FreePlayNoteUpLandscape, "tutorial"},
    {"Gun", FreePlayShottingGame},
    {"VoiceTest", CharacterTest, "tutorial", 5, false, true},
    {"Solo", CharacterTestV2, "tutorial", 8, false, true},
    {"SoloWithoutItsFilm", CharacterTestV2, "late-show", 15, false, true},
    {"Ball", SkylaneFreePlay},
    {"Kitchen", Food, "tutorial", 0, true, false, PlayResult::WIN},
};

const std::set<std::string> talk{"tutorial tutorial/talk/opening", "tutorial tutorial/talk/ending"};

class WholePlays : public HeardPlay, public testing::WithParamInterface<Row> {
protected:
    const Row& row = GetParam();
    const DataTransaction& result = DataTransaction::Instance();

    void SetUp() override {
        GameConstants::FOOD_SEGMENT_TIME = 200;  // a dish is a whole song
        PlayerSaveData::heardTalk = talk;        // or it would wait for somebody to go on
        Start(row.mode, DifficultMode::normal, row.song);
    }
    static void OfferRevivals() {
        PlayerSaveData::SetNumberTimePlayGame(10);  // none is free any more
        AdsManager::ins->Init(true);
    }
    void Expect(PlayResult ending, int coins) {
        EXPECT_EQ(result.gameResult, ending);
        EXPECT_EQ(PlayerSaveData::GetCoin() - coinsBefore_, coins);
        EXPECT_EQ(PlayerSaveData::GetHighScore(row.mode, result.matchRecorder->songId), result.matchRecorder->score);
    }

    void JumpTo(float time) {
        auto& bar = *Scenes::Find<DebugMusicTimebar>(Search::IncludeInactive);
        bar.sliderTime->value = time / play->musicController->musicPlayer->GetLength();
        bar.OnPointerUp({});
    }

private:
    const int coinsBefore_ = PlayerSaveData::GetCoin();
};

TEST_P(WholePlays, ArePerfectWithAPause) {
    StepUntil([&] { return play->musicController->GetCurrentTimePlay() > 10; });
    Pause(100);
    PlayToTheEnd();
    Expect(PlayResult::WIN, row.coins);
    EXPECT_EQ(result.gameAccuracy, 100);
    EXPECT_EQ(result.topPercent, 1);
    EXPECT_EQ(result.missCount, 0);
    EXPECT_GT(result.matchRecorder->score, 0);
}

TEST_P(WholePlays, KeepTimeWithTheVoicesWhateverHappens) {
    if (row.waits) GTEST_SKIP() << "the voices keep time with the player";
    play->musicController->musicPlayer->SetVolume(false, 0);  // the instruments
    const auto listenUntil = [&](float time) {
        StepUntil([&] {
            ListenAndLook();
            return play->musicController->GetCurrentTimePlay() > time;
        });
    };
    listenUntil(14);
    Pause(100);
    listenUntil(22);
    play->SkipTime(3);
    listenUntil(32);
    JumpTo(42);
    listenUntil(50);
    JumpTo(32);  // back to what was left out
    play->ChangeSpeed(play->boxSpeed * 1.4f);
    listenUntil(42);
    EXPECT_GT(crossings.size(), 10);
    EXPECT_NEAR(Lateness(crossings), 0, 0.01);
}

TEST_P(WholePlays, AreNotPerfectForWhoFallsAsleep) {
    bool isAwake = false;
    fingers->plan = [&](const BoxBase&) { return Fingers::Hit{.never = !isAwake}; };
    if (row.canBeLost) {
        OfferRevivals();
        StepUntil([&] { return play->HasEnded(); });
        Revive();
    } else {
        StepUntil([&] { return play->musicController->GetCurrentTimePlay() > 20; });
    }
    isAwake = true;
    PlayToTheEnd();
    Expect(PlayResult::WIN, row.coins);
    EXPECT_EQ(result.missCount > 0, !row.waits);
    EXPECT_EQ(result.gameAccuracy < 100, !row.waits);
}

TEST_P(WholePlays, AreLostByWhoNeverWakesUp) {
    if (!row.canBeLost) GTEST_SKIP() << "nobody can lose";
    fingers->plan = [](const BoxBase&) { return Fingers::Hit{.never = true}; };
    StepUntil([&] { return play->HasEnded(); });
    GiveUp();
    PlayToTheEnd();
    Expect(row.givenUp, 0);
}

TEST_P(WholePlays, AreNotWonByWhoHitsNothingHoweverMuchHealthIsLeft) {
    if (!row.canBeLost) GTEST_SKIP() << "nobody can lose";
    OfferRevivals();
    fingers->plan = [](const BoxBase&) { return Fingers::Hit{.never = true}; };
    play->healthBar->SetMaxHealth(1000);
    play->healthBar->SetPlayerHealth(1000);
    StepUntil([&] { return play->HasEnded(); });
    EXPECT_GT(play->musicController->GetCurrentTimePlay(), play->musicController->GetEndTime() - 1);
    EXPECT_FALSE(AwaitOffer()) << "no notes are left";
    PlayToTheEnd();
    Expect(row.givenUp, 0);
}

TEST_P(WholePlays, HaveAResultThatIsSeenByWhoStillTaps) {
    play->EndSong();
    StepUntil([&] { return !play; });
    const std::string scene = Scenes::ActiveName();
    std::vector<Vector2> buttons;
    for (int i = 0; i < 300 && buttons.empty(); ++i) {
        game.Step();
        for (const char* name : {"Home", "Replay", "Next", "HomeButton", "AgainButton"}) {
            if (const Button* button = FindButton(name)) buttons.emplace_back(button->object().WorldPosition());
        }
    }
    ASSERT_THAT(buttons, testing::Not(testing::IsEmpty()));
    StillTap(game, buttons);
    EXPECT_EQ(Scenes::ActiveName(), scene);
    EXPECT_FALSE(IsLeaving());
}

INSTANTIATE_TEST_SUITE_P(Of, WholePlays, testing::ValuesIn(rows), [](const auto& test) { return test.param.name; });

struct Shape {
    const char* name;
    int width, height;
};
void PrintTo(const Shape& shape, std::ostream* out) { *out << shape.name; }
constexpr Shape shapes[] = {{"Narrow", 540, 1320}, {"Wide", 960, 1280}};

// Where notes are fastest. On the low line, they also leave the screen soonest after it.
class OnHell : public WholePlay, public testing::WithParamInterface<std::tuple<Row, Shape>> {
protected:
    const Row& row = std::get<Row>(GetParam());

    void SetUp() override {
        const Shape& screen = std::get<Shape>(GetParam());
        Screen::SetSize(screen.width, screen.height);
        SettingController::SetTapAreaPositionSetting(0);  // low
        GameConstants::FOOD_SEGMENT_TIME = 200;
        PlayerSaveData::heardTalk = talk;
        Start(row.mode, DifficultMode::hell, row.song);
    }
};

TEST_P(OnHell, PerfectFingersAreFoundPerfect) {
    PlayToTheEnd();
    const DataTransaction& result = DataTransaction::Instance();
    EXPECT_EQ(result.gameAccuracy, 100);
    EXPECT_EQ(result.topPercent, 1);
    EXPECT_EQ(result.missCount, 0);
}

TEST_P(OnHell, NobodyWinsByNotPlaying) {
    if (row.waits) GTEST_SKIP() << "for a touch, for ever";
    fingers->plan = [](const BoxBase&) { return Fingers::Hit{.never = true}; };
    StepUntil([&] { return play->HasEnded(); });
    EXPECT_EQ(play->gameState == GameState::GAME_OVER, row.canBeLost);
    if (row.canBeLost) return;
    PlayToTheEnd();
    const TwoPlayerMatch& match = *DataTransaction::Instance().twoBopsterGamePlay;
    EXPECT_GT(match.firstPlayer.missCount, 0);
    EXPECT_GT(match.secondPlayer.missCount, 0);
    EXPECT_EQ(match.DecideResult(), MatchResult::Draw);
}

INSTANTIATE_TEST_SUITE_P(Of, OnHell, testing::Combine(testing::ValuesIn(rows), testing::ValuesIn(shapes)),
                         [](const auto& test) {
                             return std::string(std::get<Row>(test.param).name) + std::get<Shape>(test.param).name;
                         });

}  // namespace
