#include "meta/SongPlayRecord.h"

#include "tests/Game.h"

using namespace game;
using testing::ElementsAre;

TEST(SongPlayRecord, CountsEveryLaneOnceInTheOrderOfTheFirstTouch) {
    SongPlayRecord record;
    for (const int lane : {2, 0, 2, 3}) record.AddPressedLane(lane);
    EXPECT_THAT(record.pressedLanes(), ElementsAre(2, 0, 3));
    EXPECT_EQ(record.PressedLaneCount(), 3);
}

TEST(SongPlayRecord, OfTwoPlayersSaysSoWhateverModeWasSet) {
    TwoBopsterSongPlayRecord record;
    record.SetGameMode(GameMode::FreePlay);
    record.songId = "neon";
    record.week = 2;
    record.accuracy = 97.25f;
    record.missCount = 4;
    record.topPercent = 12;
    record.difficulty = DifficultMode::hard;
    record.date = {2025, 12, 24, 18, 5, 0};
    record.isTryWeek = true;
    record.AddPressedLane(1);
    EXPECT_EQ(record.ToString(),
              "accuracy: 97.25, miss 4, rating 12, date 12/24/2025 18:05:00, difficulty hard, week 2, game mode "
              "TwoBopster, clear week False, song id neon, pressed lane 1, try week True");
}
