// When the ball lands, and on what.
#include "modes/ball/SkylaneGameController.h"
#include "modes/ball/SkylaneGameManager.h"
#include "tests/HeardPlay.h"

using namespace game;

namespace {

class Landing : public HeardPlay {
protected:
    Player& Ball() const { return *SkylaneGameManager::ins->player; }

    // Plays on, and tells by how many seconds the ball lands later than a voice sets in.
    double LatenessUntil(float time) {
        std::vector<double> landings;
        Ref<Platform> last = Ball().fromPlatform;
        StepUntil([&] {
            ListenAndLook();
            const Platform& left = *Ball().fromPlatform;
            const bool isNote = left.noteData && !left.noteData->isSlice;
            if (std::exchange(last, Ball().fromPlatform) != last && isNote) {
                const float past = Ball().object().position.z - left.object().WorldPosition().z;
                landings.push_back(Now() - past / Ball().SpeedMoving);
            }
            return play->musicController->GetCurrentTimePlay() > time;
        });
        EXPECT_GT(landings.size(), 8);
        return Lateness(landings);
    }
};

constexpr double frame = 1 / 60.0;

TEST_F(Landing, IsInTimeWithTheVoices) {
    Start(GameMode::SkylaneFreePlay, DifficultMode::normal, "spin-cycle");
    play->musicController->musicPlayer->SetVolume(false, 0);  // the instruments
    EXPECT_NEAR(LatenessUntil(22), 0, frame);
    Pause(50);
    EXPECT_NEAR(LatenessUntil(36), 0, frame) << "after a pause";
    play->SkipTime(5);
    EXPECT_NEAR(LatenessUntil(56), 0, frame) << "after a jump";
    play->ChangeSpeed(play->boxSpeed * 1.5f);
    EXPECT_NEAR(LatenessUntil(70), 0, frame) << "with another speed";
    play->healthBar->SetPlayerHealth(0);
    play->PreGameOver();
    Revive();
    EXPECT_NEAR(LatenessUntil(90), 0, frame) << "after a revival";
}

}  // namespace
