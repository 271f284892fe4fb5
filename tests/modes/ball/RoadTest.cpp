// Where the road leads, and how it looks.
#include "core/settings/SettingController.h"
#include "engine/draw/Material.h"
#include "engine/draw/MeshRenderer.h"
#include "modes/ball/GameTheme.h"
#include "modes/ball/LaneRules.h"
#include "modes/ball/SkylaneGameController.h"
#include "modes/ball/SkylaneGameManager.h"
#include "tests/WholePlay.h"

using namespace game;

namespace {

TEST(Road, LeadsToWhereItIsSung) {
    const VUDChangeLaneConfig& config = LaneRules::ConfigFor(0);
    struct Case {
        int lane, last, next;
        float gap;
        int near, far;  // as the lot falls
    };
    constexpr int left = 0, down = 1, up = 2, right = 3;
    const Case cases[] = {
        {2, left, right, 0.8f, 4, 4},  {0, left, right, 0.8f, 3, 4},  {0, left, right, 0.79f, 2, 3},
        {4, right, left, 0.59f, 2, 2}, {4, right, left, 0.15f, 2, 2}, {4, right, left, 0.14f, 3, 3},
        {0, right, left, 1, 0, 0},     {3, up, down, 1, 3, 3},        {3, down, up, 1, 3, 3},
        {1, right, right, 1, 1, 1},    {2, up, left, 0.1f, 1, 1},     {2, left, down, 0.1f, 3, 3},
    };
    for (const Case& each : cases) {
        for (const bool isFar : {false, true}) {
            EXPECT_EQ(LaneRules::NextLane(each.lane, each.last, each.next, each.gap, config, isFar),
                      isFar ? each.far : each.near)
                << each.lane << ": from " << each.last << " to " << each.next << " after " << each.gap;
        }
    }
    EXPECT_EQ(LaneRules::ConfigFor(9999999).time_change_4_lane, 1.5f) << "for whom there is no other";
}

TEST(Road, LetsPlatformsMoveMoreLikelyFromOneToTheNext) {
    Game game;
    auto& road = Object::Create("Road").Add<LevelGenerator>();
    for (const auto& [random, moves] :
         {std::pair(1, false), {31, false}, {61, false}, {90, true}, {31, false}, {60, true}}) {
        EXPECT_EQ(road.IsProbabilityMovingNote(random), moves) << random;
    }
    for (int i = 0; i < 10; ++i) EXPECT_FALSE(road.IsPlatformMoving(0.49f, 5) || road.IsPlatformMoving(5, 0.49f));
    EXPECT_FALSE(road.IsProbabilityMovingNote(31)) << "no lot was drawn without the time for it";
}

TEST(Road, HasAnotherColourInEachRound) {
    Game game;
    auto& theme = Object::Create("Theme").Add<GameTheme>();
    const auto road = std::make_shared<Material>(), platforms = std::make_shared<Material>();
    theme.roadShaderList = {road};
    theme.platformShaderList = {platforms};
    int last = 0;
    std::set<int> seen;
    for (int i = 0; i < 40; ++i) {
        theme.RandomTheme();
        EXPECT_NE(std::exchange(last, theme.currentThemeIndex), theme.currentThemeIndex);
        seen.insert(last);
    }
    EXPECT_EQ(seen.size(), 4);
    theme.SetTheme(2);
    game.Step(130);
    EXPECT_EQ(road->color, (Color{0.015686275f, 0.2509804f, 1, 0.4f}));
    EXPECT_EQ(platforms->color.b, 1.3f);
}

TEST(Road, FlashesAfterAMissOnlyForThoseWhoWantIt) {
    Game game;
    auto& piece = Object::Create("Piece").Add<Platform>();
    auto& light = Object::Create("Light").Add<MeshRenderer>();
    piece.meshRenderer = light;
    for (const bool isWanted : {true, false}) {
        piece.Reset();
        SettingController::SetFlashLightEnable(isWanted);
        piece.PlayFailEff();
        game.Step(6);
        EXPECT_EQ(light.color.a > 0, isWanted);
    }
}

class RoadEnd : public WholePlay {};

TEST_F(RoadEnd, ComesAfterTheLastNoteAndNobodyFalls) {
    Start(GameMode::SkylaneFreePlay);
    auto& play = static_cast<Skylane::SkylaneGameController&>(*this->play);
    const auto& chart = static_cast<Skylane::SkylaneMusicController&>(*play.musicController).Chart();
    for (const auto& note : chart.listNotesData) note->mustHit &= note->time < 9;
    SkylaneGameManager::ins->InitGame();
    SkylaneGameManager::ins->player->StartMoving();
    PlayToTheEnd();
    EXPECT_TRUE(DataTransaction::Instance().IsWin());
    EXPECT_EQ(DataTransaction::Instance().missCount, 0);
}

}  // namespace
