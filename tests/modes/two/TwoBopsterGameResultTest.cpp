#include "modes/two/TwoBopsterGameResult.h"

#include "content/LevelController.h"
#include "core/GameConstants.h"
#include "engine/interface/Button.h"
#include "engine/storage/Resources.h"
#include "meta/DataTransaction.h"
#include "tests/Game.h"

using namespace game;

namespace {

struct TwoPlayersResult : testing::Test {
    Game game{{}, World::Assets::OfTheGame};
    Ref<TwoBopsterGameResult> panel;

    void Open(int first, int second, bool isFirstAbove = false, const std::string& song = "tutorial") {
        auto& level = Object::Create("LevelController").Add<LevelController>();
        level.PrepareListSong(Resources::Load<SongData>("catalogue/SongData"));
        level.StartGame(GameMode::TwoBopster, song, false);
        auto match = std::make_shared<TwoPlayerMatch>();
        match->firstPlayer = {.shortName = isFirstAbove ? "P2" : "P1", .score = first};
        match->secondPlayer = {.shortName = isFirstAbove ? "P1" : "P2", .score = second};
        DataTransaction::Instance().twoBopsterGamePlay = match;
        game.Open("TwoBopsterGameResult");
        game.Step(150);
        panel = Scenes::Find<TwoBopsterGameResult>();
    }
    static bool IsGrey(const Ref<TwoPlayerPanel>& player) { return player->icon->color.r < 1; }
};

TEST_F(TwoPlayersResult, TellsWhoHasWonAndByHowMuch) {
    Open(300, 1900, true);
    EXPECT_EQ(panel->gameResult->text, "WIN: P1");
    EXPECT_EQ(panel->difference->text, "1,600 points ahead. Ouch!");
    EXPECT_TRUE(IsGrey(panel->firstPlayerContainer));
    EXPECT_FALSE(IsGrey(panel->secondPlayerContainer));
    EXPECT_GT(panel->secondPlayerContainer->object().ToWorld()[1].y, 0) << "upright for who sits below";
    EXPECT_LT(panel->firstPlayerContainer->object().ToWorld()[1].y, 0);
    EXPECT_THAT(game.problems, testing::IsEmpty());
}

TEST_F(TwoPlayersResult, ADrawMakesNobodySad) {
    Open(50, 50);
    EXPECT_EQ(panel->gameResult->text, "DRAW");
    EXPECT_FALSE(IsGrey(panel->firstPlayerContainer) || IsGrey(panel->secondPlayerContainer));
}

TEST_F(TwoPlayersResult, OnePressBeginsTheRevenge) {
    Open(1, 2);
    EXPECT_TRUE(panel->buttonContainer->IsActive());
    EXPECT_TRUE(panel->btnReplay->IsActive());
    panel->btnReplay->GetInChildren<Button>()->onClick.Raise();
    EXPECT_TRUE(game.StepUntil([] { return Scenes::ActiveName() == "GameTwoBopster"; }));
}

TEST_F(TwoPlayersResult, ALockedSongAsksForAnAdvert) {
    GameConstants::ADS_TO_UNLOCK_SONG = 1;
    Open(1, 2, false, "last-tram");
    EXPECT_FALSE(panel->btnReplay->IsActive());
    EXPECT_TRUE(panel->btnUnlockAndReplay->IsActive());
}

}  // namespace
