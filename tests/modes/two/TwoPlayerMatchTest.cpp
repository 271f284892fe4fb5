#include "modes/two/TwoPlayerMatch.h"

#include <gmock/gmock.h>

#include "modes/two/ChartSideStatistics.h"
#include "tests/Game.h"

using namespace game;

namespace {

using enum BonusTextState;

TEST(PlayerPlayRecord, PointsGrowWithTheComboAndAreRoundedToEvenNumbers) {
    const struct {
        float ratio;
        std::vector<BonusTextState> hits;
        int score;
    } cases[] = {
        {1, {PERFECT}, 4},
        {1, {PERFECT, PERFECT, PERFECT, PERFECT, PERFECT, PERFECT}, 4 + 5 + 6 + 7 + 8 + 8},
        {1, {GOOD, COOL, BAD, PERFECT}, 2 + 1 + 1 + 7},
        {1.25f, {GOOD}, 2},
        {1.25f, {PERFECT}, 5},
        {0.75f, {COOL, BAD}, 2},
        {0, {PERFECT}, 0},
    };
    for (const auto& each : cases) {
        PlayerPlayRecord player{.scoreRatio = each.ratio};
        for (const BonusTextState hit : each.hits) player.AddHit(1, hit);
        EXPECT_EQ(player.score, each.score) << "x" << each.ratio << ", " << each.hits.size() << " hits";
    }
}

TEST(PlayerPlayRecord, AHeldNoteIsWorthTheTapsThatWouldFitIntoIt) {
    PlayerPlayRecord player;
    player.AddHit(0, PERFECT);
    EXPECT_EQ(player.score, 4);
    player.AddHold(3, PERFECT);
    EXPECT_EQ(player.score, 12);
    EXPECT_EQ(player.combo, 1);
    player.AddHit(0, GOOD);
    player.AddHold(0, GOOD);  // let go at once
    EXPECT_EQ(player.score, 14);
    EXPECT_EQ(player.hitCount, 3);
}

TEST(PlayerPlayRecord, RoundingFavoursNobody) {
    PlayerPlayRecord busy{.scoreRatio = 0.95f}, idle{.scoreRatio = 1.05f};
    for (int i = 0; i < 105; ++i) busy.AddHit(1, PERFECT);
    for (int i = 0; i < 95; ++i) idle.AddHit(1, PERFECT);
    EXPECT_NEAR(busy.score, idle.score, 2);
}

TEST(PlayerPlayRecord, AMissCostsTheComboAndNothingElse) {
    PlayerPlayRecord player;
    for (int i = 0; i < 3; ++i) player.AddHit(3, PERFECT);
    const int before = player.score;
    player.AddMiss();
    player.AddMiss();
    EXPECT_EQ(player.score, before);
    EXPECT_EQ(player.missCount, 2);
    EXPECT_EQ(player.hitCount, 7);
    player.AddHit(1, PERFECT);
    EXPECT_EQ(player.score, before + 4);
}

TEST(TwoPlayerMatch, MorePointsWin) {
    TwoPlayerMatch match;
    EXPECT_EQ(match.DecideResult(), MatchResult::Draw);
    match.firstPlayer.score = 120;
    match.secondPlayer.score = 119;
    EXPECT_EQ(match.DecideResult(), MatchResult::FirstPlayerWin);
    match.secondPlayer.score = 121;
    EXPECT_EQ(match.DecideResult(), MatchResult::SecondPlayerWin);
}

TEST(ChartSideStatistics, WhoHasLessToPlayGetsMoreForIt) {
    const Game game;
    struct Notes {
        int count;
        bool isOpponent;
        float length = 0;
        int id = 0;
    };
    const struct {
        const char* about;
        std::vector<Notes> notes;
        float first, second;
        bool hasSidesSwapped = false;
    } cases[] = {
        {"more for the player", {{60, false}, {40, true}}, 0.8f, 1.2f},
        {"both alike", {{7, false}, {7, true}}, 1, 1},
        {"a long note is several", {{4, false}, {1, true, 1}}, 1, 1},
        {"a slightly long one isn't", {{1, false}, {1, true, 0.4f}}, 1, 1},
        {"the opponent has nothing", {{5, false}}, 0, 2},
        {"nobody has", {}, 1, 1},
        {"notes that nobody plays", {{5, false}, {5, true}, {5, true, 0, -1}}, 1, 1},
        {"thirds", {{2, false}, {1, true}}, 0.67f, 1.33f},
        {"the other way round", {{60, false}, {40, true}}, 1.2f, 0.8f, true},
    };
    for (const auto& each : cases) {
        LevelData chart;
        for (const Notes& notes : each.notes) {
            BoxBaseData note;
            note.note_id = notes.id;
            note.length = notes.length;
            note.mustHitSection = !notes.isOpponent;
            chart.boxes.insert(chart.boxes.end(), static_cast<std::size_t>(notes.count), note);
        }
        const ChartSideStatistics sides(chart, each.hasSidesSwapped);
        EXPECT_FLOAT_EQ(sides.firstScoreRatio, each.first) << each.about;
        EXPECT_FLOAT_EQ(sides.secondScoreRatio, each.second) << each.about;
    }
}

}  // namespace
