// The first song, from its scene to the result, played by fingers on the screen.
#include "tests/WholePlay.h"

#include <algorithm>

#include "battle/hud/GameUI.h"
#include "battle/stage/AllModLoader.h"
#include "core/settings/SettingController.h"
#include "engine/input/Input.h"
#include "engine/interface/Button.h"
#include "engine/interface/Pointer.h"
#include "engine/sound/Sound.h"
#include "engine/storage/Preferences.h"
#include "engine/storage/Resources.h"
#include "engine/window/Screen.h"
#include "tests/StillTapping.h"

using namespace game;
using testing::ElementsAre;

namespace {

TEST_F(WholePlay, IsPerfectFromTheFirstNoteToTheLast) {
    Start();
    const auto notes = std::ranges::count(play->musicController->levelData->boxes, true, &BoxBaseData::mustHitSection);
    PlayToTheEnd();
    const auto& result = DataTransaction::Instance();
    EXPECT_TRUE(result.IsWin());
    EXPECT_EQ(result.playerMoves, Resources::Load<AnimatorController>("characters/mika/moves"));
    EXPECT_EQ(result.perfectCount, notes);
    EXPECT_EQ(result.missCount, 0);
    EXPECT_EQ(result.gameAccuracy, 100);
    EXPECT_EQ(result.topPercent, 1);
    EXPECT_EQ(result.matchRecorder->PressedLaneCount(), 4);
}

TEST_F(WholePlay, IsPerfectWhileItsStageChanges) {
    Start(GameMode::FreePlay, DifficultMode::hard, "going-up");
    int changes = 0;
    fingers->plan = [&](const BoxBase&) {
        changes = play->mapData->allModLoader->currentMapIndex;
        return Fingers::Hit();
    };
    PlayToTheEnd();
    EXPECT_EQ(changes, 3);
    EXPECT_EQ(DataTransaction::Instance().gameAccuracy, 100);
}

TEST_F(WholePlay, CountsEveryKindOfMistake) {
    Start(GameMode::FreePlay, DifficultMode::easy);  // where a late finger means no other note
    const Fingers::Hit kinds[] = {{.late = -0.1f},  {.late = 0.1f},  {.late = 0.13f}, {.late = 0.17f},
                                  {.beside = true}, {.never = true}, {.held = 0.5f}};
    std::map<float, std::size_t> notes;
    std::array<int, std::size(kinds)> count{};
    fingers->plan = [&](const BoxBase& note) {
        const auto [known, isNew] = notes.try_emplace(note.noteStartTime, notes.size() % std::size(kinds));
        count[known->second] += isNew;
        return kinds[known->second];
    };
    PlayToTheEnd();
    const auto& result = DataTransaction::Instance();
    EXPECT_THAT(
        (std::vector{result.perfectCount, result.goodCount, result.coolCount, result.badCount, result.missCount}),
        ElementsAre(count[6], count[0] + count[1], count[2], count[3], 2 * count[4] + count[5]));
}

TEST_F(WholePlay, IsLostByWhoLeavesOutEverySecondNote) {
    Start(GameMode::FreePlay, DifficultMode::normal, "last-tram");
    std::map<float, bool> isLeftOut;
    fingers->plan = [&](const BoxBase& note) {
        return Fingers::Hit{.never = isLeftOut.try_emplace(note.noteStartTime, isLeftOut.size() % 2).first->second};
    };
    StepUntil([&] { return play->HasEnded(); });
    EXPECT_EQ(play->gameState, GameState::GAME_OVER);
}

struct LostPlay : WholePlay {
    LostPlay() {
        Start();
        fingers->plan = [](const BoxBase&) { return Fingers::Hit{.never = true}; };
        StepUntil([&] { return play->HasEnded(); });
    }
    void AwaitPanel() {
        StepUntil([&] { return play->gameUI->gGameOver->IsActive(); });
    }
    Vector2 OnScreen(Vector3 place) const { return play->mainCamera->WorldToScreen(place); }
    Vector2 Leave() const { return OnScreen(FindButton("Home")->object().WorldPosition()); }
};

TEST_F(LostPlay, IsNotLeftByFingersThatStillTap) {
    StillTap(game, {{300, 300}});
    EXPECT_FALSE(play->gameUI->gGameOver->IsActive()) << "one still sees what has cost the last health";
    AwaitPanel();
    StillTap(game, {Leave()});
    EXPECT_TRUE(play && play->gameUI->gGameOver->IsActive());
}

TEST_F(LostPlay, IsNotLeftByWhoTapsToASlowSong) {
    AwaitPanel();
    const Vector2 leave = Leave();
    StillTap(game, {leave}, 3, 30);
    EXPECT_TRUE(play && play->gameUI->gGameOver->IsActive());
    game.Step(30);
    StillTap(game, {leave}, 1);
    EXPECT_TRUE(!play || IsLeaving()) << "it is meant by now";
}

TEST_F(LostPlay, IsNotLeftFromATargetHoweverLongOneTaps) {
    AwaitPanel();
    game.Step(120);
    for (const int height : {0, 1, 2}) {
        SettingController::SetTapAreaPositionSetting(height);
        for (const auto& lane : play->GetDefaultBoxPos(false, 0)) {
            const Vector2 target = OnScreen({lane->WorldPosition().x, SettingController::TapAreaPosition(), 0});
            const Object* touched = Pointer::TopMostAt(target);
            const auto button = touched ? touched->GetInParents<Button>() : nullptr;
            EXPECT_FALSE(button && (button == FindButton("Home") || button == FindButton("Replay"))) << height;
        }
    }
}

TEST_F(WholePlay, IsNotLeftByTheOtherThumbWhenItIsPaused) {
    Start();
    StepUntil([&] { return play->isPlaying(); });
    play->gameUI->buttonPause->Get<Button>()->Click();
    game.Step(6);
    std::vector<Vector2> places;
    for (const char* button : {"Exit", "Replay", "Play"}) {
        places.emplace_back(FindButton(button)->object().WorldPosition());
    }
    StillTap(game, places);
    EXPECT_FALSE(IsLeaving());
    EXPECT_EQ(play->gameState, GameState::PAUSE);
}

TEST_F(WholePlay, BeginsAnewForWhoKnowsWhereToPress) {
    Start();
    StepUntil([&] { return play->isPlaying(); });
    play->gameUI->buttonPause->Get<Button>()->Click();
    game.Step(6);
    const Vector2 again(FindButton("Replay")->object().WorldPosition());
    StillTap(game, {again}, 1, 24);
    EXPECT_FALSE(IsLeaving()) << "nobody is that fast";
    StillTap(game, {again}, 1);
    EXPECT_TRUE(!play || IsLeaving());
}

TEST_F(WholePlay, KeepsTheFilmOfTheStageWithTheSong) {
    Preferences::SetText("MAP-InUseCharacter", "late-show");  // chosen for another song
    Start(GameMode::FreePlay, DifficultMode::normal, "no-ticket");
    const auto playUntil = [&](float time) {
        StepUntil([&] { return play->isPlaying() && play->musicController->GetCurrentTimePlay() > time; });
        const VideoPlayer& film = *play->mapData->videoPlayer;
        const double late = play->musicController->GetCurrentTimePlay() - film.Position();
        EXPECT_NEAR(std::remainder(late, film.Length()), 0, 0.05) << time;
        EXPECT_TRUE(film.IsPlaying());
    };
    playUntil(5);
    play->PauseGame();
    game.Step(100);
    play->ResumeGame();
    playUntil(10);
    play->SkipTime(25);
    playUntil(45);  // in its second round
    PlayToTheEnd();
}

TEST_F(WholePlay, GoesOnAfterARevival) {
    Start();
    bool isAwake = false;
    fingers->plan = [&](const BoxBase&) { return Fingers::Hit{.never = !isAwake}; };
    StepUntil([&] { return play->HasEnded(); });
    const float lostAt = play->musicController->GetCurrentTimePlay();
    const int missed = play->missCount;
    EXPECT_EQ(play->healthBar->currentHealth, 0);

    isAwake = true;
    Revive();
    EXPECT_NEAR(play->musicController->GetCurrentTimePlay(), lostAt - GameConstants::REVIVAL_REWIND_TIME, 1 / 60.0f);
    EXPECT_EQ(play->healthBar->PlayerShare(), 1);

    PlayToTheEnd();
    const auto& result = DataTransaction::Instance();
    EXPECT_TRUE(result.IsWin());
    EXPECT_EQ(result.missCount, missed) << "the notes of the last two seconds came again";
}

TEST_F(WholePlay, StopsTheRecordTogetherWithTheMusic) {
    Start();
    fingers->plan = [](const BoxBase&) { return Fingers::Hit{.never = true}; };
    StepUntil([&] { return play->HasEnded(); });
    float loudest = 0;
    for (int i = 0; i < 12; ++i, game.Step()) {
        for (const float sample : Sound::Heard())
            loudest = i < 3 ? 0 : std::max(loudest, sample);  // the song fades out
    }
    EXPECT_GT(loudest, 0.05f);
}

TEST_F(WholePlay, LeavesTheThermometerReadableAfterARevival) {
    Start(GameMode::FreePlay, DifficultMode::normal, "tumble-dry");
    const auto temperature = [&] {
        std::string shown;
        for (const Text* text : play->mapData->object().GetAllInChildren<Text>()) {
            if (text->text.ends_with("°")) shown += text->text;
        }
        return shown;
    };
    StepUntil([&] { return temperature() == "40°"; });
    play->healthBar->Decrease(1000);
    Revive();
    EXPECT_EQ(temperature(), "40°");
    StepUntil([&] { return temperature() == "60°"; });
}

// Juno against Juno, on every health bar; and against whom another stage brings.
TEST_F(WholePlay, HasAColourForEachSide) {
    for (const char* look : {"default-health-bar", "tug-of-war", "applause", "balloons", "trams"}) {
        SCOPED_TRACE(look);
        Preferences::SetText("healthbar-InUseCharacter", look);
        Preferences::SetText("InUseCharacter", "juno");
        Start();
        const HealthBar& bar = *play->healthBar;
        const Color juno = bar.opHealthImage->color, mine = bar.myHealthImage->color;
        EXPECT_NE(mine, juno);
        auto& rook = Object::Create("Rook").Add<Character>();
        rook.isCustomHealthBarColor = true;
        rook.healthBarColor = {1, 1, 0, 1};
        play->healthBar->LoadCustomCharacterHealthBar(play->mapData->myPlayer.Get(), &rook);
        EXPECT_EQ(bar.myHealthImage->color, juno) << "he has his colour for himself";
        play->healthBar->Decrease(1);
        EXPECT_EQ(bar.myHealthImage->color, mine);
        EXPECT_EQ(bar.opHealthImage->color, juno);
    }
}

TEST_F(WholePlay, StaysInTimeThroughPauses) {
    Start();
    for (const float time : {0.02f, 5.0f, 20.0f}) {
        StepUntil([&] { return play->musicController->GetCurrentTimePlay() > time; });
        const float pausedAt = play->musicController->GetCurrentTimePlay();
        Pause(100);
        EXPECT_NEAR(play->musicController->GetCurrentTimePlay(), pausedAt, 0.001f);
    }
    PlayToTheEnd();
    EXPECT_EQ(DataTransaction::Instance().gameAccuracy, 100);
}

}  // namespace
