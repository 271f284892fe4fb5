#include "content/ActiveBoosts.h"
#include "modes/ball/SkylaneGameManager.h"
#include "tests/HeardPlay.h"

using namespace game;

namespace {

class Landing : public HeardPlay {};

TEST_F(Landing, IsInTimeWithTheVoicesAfterARevival) {
    Start(GameMode::SkylaneFreePlay, DifficultMode::normal, "spin-cycle");
    play->musicController->musicPlayer->SetVolume(false, 0);  // the instruments
    const Player& ball = *SkylaneGameManager::ins->player;
    fingers->plan = [](const BoxBase& note) { return Fingers::Hit{.never = note.noteStartTime < 24}; };
    StepUntil([&] { return play->HasEnded(); });
    const Ref<Platform> last = ball.fromPlatform;
    Revive();
    EXPECT_EQ(ball.fromPlatform, last) << "where it was";
    fingers->plan = [](const BoxBase&) { return Fingers::Hit(); };
    const float end = play->musicController->GetCurrentTimePlay() + 25;
    StepUntil([&] {
        ListenAndLook();
        return play->musicController->GetCurrentTimePlay() > end;
    });
    EXPECT_GT(crossings.size(), 15);
    EXPECT_NEAR(Lateness(crossings), 0, 0.01);
}

// Half of the platforms lie in its way.
TEST_F(Landing, IsNoWinForWhoLetsTheBallHop) {
    struct Idle : Fingers {
        void Move(const GameController&) override {}
    };
    Start(GameMode::SkylaneFreePlay);
    for (const char* song : {"noisy-neighbours", "hot-air"}) {
        ActiveBoosts::isGhostTapBoost = true;  // bought in free play
        LevelController::ins->StartGame(GameMode::SkylaneFreePlay, song, false);
        Open(GameMode::SkylaneFreePlay);
        fingers = std::make_unique<Idle>();
        StepUntil([&] { return play->HasEnded(); });
        EXPECT_EQ(play->gameState, GameState::GAME_OVER) << song;
    }
}

}  // namespace
