#include "content/ActiveBoosts.h"
#include "engine/services/ServiceSettings.h"
#include "modes/ball/LaneRules.h"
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

TEST_F(Landing, IsInTimeWithWhatIsHeardAfterAPause) {
    Start(GameMode::SkylaneFreePlay, DifficultMode::normal, "spin-cycle");
    play->musicController->musicPlayer->SetVolume(false, 0);  // the instruments
    for (const bool areHeadphonesOn : {true, false}) {
        const auto seconds = [&](float more) {
            const float end = play->musicController->GetCurrentTimePlay() + more;
            StepUntil([&] {
                ListenAndLook();
                return play->musicController->GetCurrentTimePlay() > end;
            });
        };
        seconds(22);
        ServiceSettings::Set("device.bluetooth", areHeadphonesOn ? "true" : "false");
        Pause(10);
        crossings.clear();
        seconds(11);  // of the road that was there before
        EXPECT_GT(crossings.size(), 5);
        EXPECT_NEAR(Lateness(crossings), areHeadphonesOn ? 0.4 : 0, 0.01);
    }
    EXPECT_EQ(play->missCount, 0);
}

// At the start, between two hops and in the last second, each time with other headphones.
TEST_F(Landing, ComesWithoutAJumpWheneverThePlayWasPaused) {
    bool areHeadphonesOn = true;
    const auto changeHeadphones = [&] {
        ServiceSettings::Set("device.bluetooth", std::exchange(areHeadphonesOn, !areHeadphonesOn) ? "true" : "false");
    };
    changeHeadphones();
    Start(GameMode::SkylaneFreePlay);
    const Player& ball = *SkylaneGameManager::ins->player;
    const MusicController& music = *play->musicController;
    for (const float moment : {0.0f, 0.3f, 20.0f, music.GetEndTime() - 0.5f}) {
        float place = ball.object().position.z;
        StepUntil([&] {
            const float last = std::exchange(place, ball.object().position.z);
            EXPECT_LT(place - last, ball.SpeedMoving * 0.05f) << moment;
            return music.GetCurrentTimePlay() >= moment;
        });
        changeHeadphones();
        Pause(10);
        EXPECT_FLOAT_EQ(ball.object().position.z, ball.fromPlatform->object().WorldPosition().z);
    }
    PlayToTheEnd();
    EXPECT_EQ(DataTransaction::Instance().missCount, 0);
    EXPECT_EQ(DataTransaction::Instance().gameResult, PlayResult::WIN);
}

TEST_F(Landing, GoesOnFromAPlatformThatSways) {
    Start(GameMode::SkylaneFreePlay, DifficultMode::normal, "spin-cycle");
    const Player& ball = *SkylaneGameManager::ins->player;
    const auto place = [&] { return ball.fromPlatform->object().WorldPosition().x; };
    const auto isBesideItsLane = [&] {
        return std::abs(place() - LaneRules::PositionOf(ball.fromPlatform->currentLane)) > 0.5f;
    };
    const auto& road = SkylaneGameManager::ins->levelGenerator;
    StepUntil([&] {
        road->IsProbabilityMovingNote(1'000'000);  // a blank, after which the next lot wins more likely
        return ball.isMoving && isBesideItsLane();
    });
    Pause(10);
    EXPECT_TRUE(isBesideItsLane()) << "it stays there";
    EXPECT_FLOAT_EQ(ball.lateralOffset, place());
    StepUntil([&] { return play->isPlaying(); });
    play->healthBar->Decrease(1000);
    Revive();
    EXPECT_FLOAT_EQ(ball.lateralOffset, place());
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
