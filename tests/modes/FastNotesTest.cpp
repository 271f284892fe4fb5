/*
 * Plays the first twenty seconds of one song on hell twice in each mode, without and with the
 * boost, and compares the speed of the notes and the score reached.
 */
#include "content/ActiveBoosts.h"
#include "tests/WholePlay.h"

using namespace game;

namespace {

class FastNotes : public WholePlay, public testing::WithParamInterface<GameMode> {};

TEST_P(FastNotes, AreFasterAlsoOnHellAndPayForIt) {
    Start(GetParam(), DifficultMode::hell);
    float speeds[2];
    int scores[2];
    for (const bool isBought : {false, true}) {
        ActiveBoosts::isSpeedUpBoost = isBought;
        LevelController::ins->StartGame(GetParam(), "tutorial", false);
        Open(GetParam());
        StepUntil([&] { return play->musicController->GetCurrentTimePlay() > 20; });
        speeds[isBought] = play->boxSpeed;
        scores[isBought] = play->score;
    }
    EXPECT_FLOAT_EQ(speeds[true], 2 * speeds[false]);
    // With a score of zero, the next check would accept any gain at all.
    EXPECT_GT(scores[false], 0);
    EXPECT_GT(scores[true], 1.5 * scores[false]);
}

INSTANTIATE_TEST_SUITE_P(In, FastNotes, testing::Values(GameMode::FreePlay, GameMode::SkylaneFreePlay),
                         [](const auto& test) { return std::string(EnumName(test.param)); });

}  // namespace
