#include "battle/hud/GameUI.h"
#include "battle/items/LuckyItemManager.h"
#include "battle/items/LuckyStarItem.h"
#include "content/ActiveBoosts.h"
#include "core/GameConstants.h"
#include "engine/base/Random.h"
#include "engine/storage/Resources.h"
#include "engine/time/Time.h"
#include "tests/WholePlay.h"
#include "tests/battle/SmallPlay.h"

using namespace game;
using testing::SizeIs;

namespace {

constexpr float line = -3;  // of a SmallPlay

// A play at 120 beats a minute, with the stars of the game.
class LuckyStars : public testing::Test {
protected:
    void Open(const std::vector<SmallPlay::Written>& chart = {{50, 0}}, bool isNoteDownToUp = false) {
        play = SmallPlay::Open(game, chart, isNoteDownToUp);
        play->Music().levelData->bpm = play->Music().bpm = 120;
        play->Music().SetCanStartGame(true);
        Instantiate(Resources::Load<Template>("battle/lucky/LuckyItems")->Root());
        stars = LuckyItemManager::ins->GetListLuckyItemsByType(LuckyItemType::LuckyStar);
        play->Begin();
        game.Step(150);
    }
    LuckyStarItem& Drop() {
        stars->GenerateItem();
        for (const auto& item : stars->items) {
            if (item->isStarted) last = static_cast<LuckyStarItem*>(item.Get());
        }
        return *last;
    }
    static float HeightOf(const LuckyItem& star) { return star.object().WorldPosition().y; }
    void StepUntilOnLine(const LuckyItem& star, float y = line) {
        while (HeightOf(star) > y) game.Step();
    }
    void Tap(float x) {
        for (const TouchPhase phase : {TouchPhase::Began, TouchPhase::Ended}) {
            Input::FeedTouch(0, phase, play->mainCamera->WorldToScreen({x, line, 0}));
            game.Step();
        }
    }

    Game game{{{"notes/short.xml", ""}}, World::Assets::OfTheGameButScenes};  // a SmallPlay has notes of its own
    Ref<SmallPlay> play;
    Ref<LuckyItemController> stars;
    Ref<LuckyStarItem> last;
};

TEST_F(LuckyStars, ReachTheLineWithABeatInALane) {
    Open();
    for (int i = 0; i < 5; ++i) {
        LuckyStarItem& star = Drop();
        StepUntilOnLine(star);
        const float beats = play->MusicTime() * 2;
        EXPECT_NEAR(beats, std::round(beats), 0.08f);
        const float lanes = (star.object().WorldPosition().x + 2.4f) / 1.6f;  // 0 to 3
        EXPECT_NEAR(lanes, std::round(lanes), 0.1f);
        star.End();
        game.Step(7 * i);
    }
}

TEST_F(LuckyStars, HelpForAWhileWhoeverCatchesThem) {
    Open({{50, 0}, {50, 1}});
    TakeStarsAway();  // those that fall by chance
    HealthBar& bar = *play->healthBar;
    const LuckyStarItem& star = Drop();
    StepUntilOnLine(star);
    const float health = bar.currentHealth;
    Tap(star.object().WorldPosition().x);
    EXPECT_TRUE(star.IsActivating());
    EXPECT_EQ(play->missCount, 0) << "the tap was no wrong one";

    const int score = play->score;
    play->AddScore(5);
    EXPECT_EQ(play->score, score + 10);
    play->health.DecreaseHP(3, 0);
    EXPECT_EQ(bar.currentHealth, health);
    bar.SetPlayerHealth(health - 5);
    play->health.DecreaseHP(-5, 0);
    EXPECT_EQ(bar.currentHealth, health) << "only harm is kept off";

    Time::SetScale(0);  // it doesn't wait for a pause
    game.Step(60 * 8);
    Time::SetScale(1);
    EXPECT_FALSE(star.IsActivating());
    game.Step();
    EXPECT_FALSE(star.object().IsActive());
    play->AddScore(5);
    play->health.DecreaseHP(3, 0);
    EXPECT_EQ(play->score, score + 15);
    EXPECT_EQ(bar.currentHealth, health - 3);

    const LuckyStarItem& next = Drop();
    EXPECT_EQ(&next, &star) << "it is used again";
    game.Step(30);
    EXPECT_NEAR(next.object().scale.x, 1, 0.25f);
    StepUntilOnLine(next);
}

TEST_F(LuckyStars, AreMissedWithoutHarm) {
    Open();
    const LuckyStarItem& star = Drop();
    StepUntilOnLine(star);
    const float x = star.object().WorldPosition().x;
    Tap(x > 0 ? -2.4f : 2.4f);
    EXPECT_FALSE(star.IsActivating());
    while (star.isStarted) game.Step();
    EXPECT_FALSE(star.object().IsActive());
    Tap(x);
    EXPECT_EQ(LuckyItemManager::ins->GetScoreBoost(), 1);
}

TEST_F(LuckyStars, LeaveTheFingerToTheNotes) {
    Open({{6, 0}, {6, 1}, {6, 2}, {6, 3}});
    const LuckyStarItem& star = Drop();
    while (play->MusicTime() < 6) {
        if (star.isStarted && HeightOf(star) < line) star.object().SetWorldPosition({0.8f, line, 0});
        game.Step();
    }
    star.object().SetWorldPosition({0.8f, line, 0});
    Tap(0.8f);
    EXPECT_THAT(play->hits, SizeIs(1));
    EXPECT_TRUE(star.IsActivating()) << "one tap for both";
}

TEST_F(LuckyStars, AreCaughtOneByOne) {
    for (const bool isRising : {false, true}) {
        Open({{50, 0}}, isRising);
        LuckyStarItem &lower = Drop(), &upper = Drop();
        lower.object().SetWorldPosition({0, 2.5f, 0});
        upper.object().SetWorldPosition({0.5f, 3, 0});
        EXPECT_TRUE(LuckyItemManager::ins->HandleTouch({0.5f, 3, 0}, isRising));
        EXPECT_EQ(lower.IsActivating(), !isRising);
        EXPECT_EQ(upper.IsActivating(), isRising);
        EXPECT_TRUE(LuckyItemManager::ins->HandleTouch({0.5f, 3, 0}, isRising));
        EXPECT_FALSE(LuckyItemManager::ins->HandleTouch({0.5f, 3, 0}, isRising));
        EXPECT_EQ(LuckyItemManager::ins->GetScoreBoost(), 3);
    }
}

TEST_F(LuckyStars, StandStillWithTheNotes) {
    Open();
    const LuckyStarItem& star = Drop();
    for (const GameState state : {GameState::PREPARING, GameState::PAUSE_TUTORIAL, GameState::GAME_OVER}) {
        play->gameState = state;
        const float height = HeightOf(star);
        game.Step(30);
        EXPECT_EQ(HeightOf(star), height);
        play->gameState = GameState::PLAYING;
        game.Step();
        EXPECT_LT(HeightOf(star), height);
    }
}

TEST_F(LuckyStars, HopToTheNextLane) {
    Open();
    LuckyStarItem& star = Drop();
    for (int i = 0; i < 20; ++i) {
        const int before = star.lane;
        for (int beat = 0; beat < star.numBpmChangeLane; ++beat) {
            EXPECT_EQ(star.lane, before);
            star.Tick(120);
        }
        EXPECT_EQ(std::abs(star.lane - before), 1);
        ASSERT_TRUE(star.lane >= 0 && star.lane <= 3);
    }
    LevelController::ins->gameMode = GameMode::FreePlayLandscape;
    star.lane = 2;
    star.velocity.x = 0;
    for (int beat = 0; beat < star.numBpmChangeLane; ++beat) star.Tick(120);
    EXPECT_EQ(star.lane, 3);
    EXPECT_EQ(star.velocity.x, 0) << "the lanes of a wide screen stand in pairs";
}

TEST_F(LuckyStars, ComeMoreOftenToThoseWhoNeedThem) {
    Open();
    Random::Seed(1);
    stars->itemInfo.numberItemMax = -1;
    HealthBar& bar = *play->healthBar;
    const struct {
        float percent, expected;
    } cases[] = {{60, 2}, {50, 5}, {26, 5}, {25, 10}, {1, 10}};
    for (const auto& [percent, expected] : cases) {
        bar.currentHealth = bar.MAX_HEALTH * percent / 100;
        int came = 0;
        for (int i = 0; i < 20000; ++i) came += stars->CanGenerateItem();
        EXPECT_NEAR(static_cast<float>(came) / 200, expected, 0.6f) << percent;
    }
    stars->itemInfo.numberItemMax = 3;
    for (const int atMost : {1, 2, 3, 3}) {
        for (int i = 0; i < 2000; ++i) LuckyItemManager::ins->GenerateLuckyItem(LuckyItemType::LuckyStar);
        EXPECT_EQ(stars->generatedCount, atMost) << "one by one";
        stars->items.front()->End();
    }
}

using LuckyStarOfAnAdvert = WholePlay;

TEST_F(LuckyStarOfAnAdvert, IsSoldWhereItComes) {
    LevelController& level = Object::Create("Level").Add<LevelController>();
    const auto expectIt = [&](GameMode mode) {
        const bool isSold = level.HasLuckyStarBoostItem();
        game.Open(LevelController::GetSceneGameName());
        EXPECT_EQ(isSold, Scenes::Find<LuckyItemManager>() != nullptr) << EnumName(mode);
    };
    for (int mode = 0; mode <= static_cast<int>(GameMode::FreePlayNoteUpLandscape); ++mode) {
        level.gameMode = static_cast<GameMode>(mode);
        expectIt(level.gameMode);
    }
    using enum GameMode;
    level.gameMode = Challenge;
    for (const GameMode mode : {FreePlay, FreePlayNoteUp, FreePlayShottingGame, SkylaneFreePlay}) {
        level.gameModeChallenge = mode;
        expectIt(mode);
    }
}

TEST_F(LuckyStarOfAnAdvert, WaitsInSightUntilItIsTapped) {
    ActiveBoosts::isLuckyStarBoost = true;
    Start();
    const auto* boosts = LuckyItemManager::ins->GetListLuckyItemsByType(LuckyItemType::LuckyStarItemBoost);
    StepUntil([&] { return !boosts->items.empty(); });
    EXPECT_FALSE(ActiveBoosts::isLuckyStarBoost);
    game.Step();
    const LuckyItem& star = *boosts->items[0];
    const Vector2 place = play->mainCamera->WorldToScreen(star.object().WorldPosition());
    const Object& header = *play->gameUI->header;
    EXPECT_LT(place.y + 30, header.WorldPosition().y);
    EXPECT_GT(place.x, 360);

    const int misses = play->missCount;
    Input::FeedTouch(0, TouchPhase::Began, place);
    game.Step(2);
    EXPECT_TRUE(star.IsActivating());
    EXPECT_EQ(play->missCount, misses);
    Input::FeedTouch(0, TouchPhase::Ended, place);
    game.Step(60 * 16);
    EXPECT_FALSE(star.object().IsActive());
    EXPECT_THAT(boosts->items, SizeIs(1));
}

}  // namespace
