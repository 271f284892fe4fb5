#include "battle/events/TimeMusicTrigger.h"
#include "content/ActiveBoosts.h"
#include "core/GameConstants.h"
#include "engine/objects/Describe.h"
#include "tests/battle/SmallPlay.h"

using namespace game;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

constexpr float unset = -1;

TEST(Play, DamageComesFromTheDifficultyThenFromTheStageThenFromTheGame) {
    const struct {
        const char* about;
        float ofDifficulty;
        int ofStage;
        float wrongTap, miss;
        int ofGame = 1;
    } cases[] = {
        {"all are set", 4, 3, 4, 4},
        {"the stage says it for wrong taps only", unset, 3, 3, 1},
        {"only the game says it", unset, -1, 1, 1},
        {"nobody says it", unset, -1, 0, 0, -1},
        {"nothing is a value, too", 0, 3, 0, 0},
    };
    Game game;
    SmallPlay& play = SmallPlay::Open(game, {});
    for (const auto& c : cases) {
        GameConstants::DEFAULT_HP_DAMAGE = c.ofGame;
        play.mapData->hpReduceWhenPressWrong = c.ofStage;
        MapDataConfig& config = play.mapData->mapDataConfig;
        config.damageReceivedWhenMissNoteHard = config.damageReceivedWhenPressWrongNoteHard = c.ofDifficulty;
        play.ApplyDifficultyConfig(DifficultMode::hard);
        EXPECT_EQ(play.health.damageReceivedWhenPressWrongNote, c.wrongTap) << c.about;
        EXPECT_EQ(play.health.damageReceivedWhenMissNote, c.miss) << c.about;
    }
}

TEST(Play, NotesStartAsFastAsChartSongBoostsAndStageWant) {
    const struct {
        const char* about;
        float ofChart, ofSong, atLeast;
        bool isSlowedDown;
        float speed;
    } cases[] = {
        {"the usual speed", 0, 1, unset, false, 6.25f},
        {"a faster chart of a faster song", 1.75f, 1.5f, unset, false, 12},
        {"slowed down by the player", 0, 1, unset, true, 5},
        {"slowed down on a stage that isn't slow", 0, 0.5f, 1.2f, true, 6},
        {"a chart without a speed", -6.25f, 1, unset, false, 6.25f},
    };
    Game game;
    SmallPlay& play = SmallPlay::Open(game, {});
    for (const auto& c : cases) {
        play.Music().levelData->offsetSpeed = c.ofChart;
        play.Music().currentSong->speedMultiple = c.ofSong;
        play.mapData->mapDataConfigV2.difficultyConfigs = {{.minSpeed = c.atLeast}};
        ActiveBoosts::isSpeedDownBoost = c.isSlowedDown;
        EXPECT_FLOAT_EQ(play.GetStartSpeed(), c.speed) << c.about;
    }
}

TEST(Play, AMissedNoteCostsHealthAndTheCombo) {
    Game game;
    SmallPlay& play = SmallPlay::Open(game, {{1, 2}, {1.5f, 0, 0, true}});
    play.combo = 7;
    play.health.damageReceivedWhenMissNote = 3;
    play.mapData->enemyDamage = 50;
    play.mapData->minHPRemainWhenEnemyDamage = 2;
    const float health = play.healthBar->currentHealth;
    play.Begin();
    while (play.MusicTime() < 1.45f) game.Step();
    EXPECT_EQ(play.missCount, 1);
    EXPECT_EQ(play.combo, 0);
    EXPECT_EQ(play.healthBar->currentHealth, health - 3);
    EXPECT_EQ(play.GetAccuracy(), 0);
    while (play.MusicTime() < 1.6f) game.Step();
    EXPECT_EQ(play.healthBar->currentHealth, 2) << "the opponent hurts, but doesn't end the play";
}

class Bell : public DoTrigger {
public:
    int rings = 0;
    void Trigger() override { ++rings; }
};
DESCRIBE(Bell, BASE(DoTrigger))

TEST(Play, WhatTheStageShowsIsMadeUpForAfterAJumpAndComesAgainAfterOneBack) {
    Game game;
    SmallPlay& play = SmallPlay::Open(game, {});
    std::vector<Bell*> bells;
    for (const float time : {3.0f, 6.0f, 20.0f}) {
        Object& object = Object::Create("Bell");
        bells.push_back(&object.Add<Bell>());
        auto& trigger = object.Add<TimeMusicTrigger>();
        trigger.timeTrigger = time;
        trigger.listTrigger = {bells.back()};
    }
    const auto rings = [&] { return std::vector{bells[0]->rings, bells[1]->rings, bells[2]->rings}; };
    play.SkipTime(10);
    EXPECT_THAT(rings(), ElementsAre(1, 1, 0));
    play.SeekToTime(4);
    EXPECT_THAT(rings(), ElementsAre(2, 1, 0));
    play.SkipTime(4);
    EXPECT_THAT(rings(), ElementsAre(2, 2, 0));
    game.Step(1, 1e-7f);  // a frame can be so short that a song would never be through in steps of its length
    play.SeekToTime(7);
    EXPECT_THAT(rings(), ElementsAre(3, 3, 0));
}

}  // namespace
