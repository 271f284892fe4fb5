#include "modes/two/TwoBopsterSongUIDetail.h"

#include "content/LevelController.h"
#include "menus/home/ModeSelectController.h"
#include "tests/Game.h"

using namespace game;

namespace {

struct TwoPlayersChoice : testing::Test {
    Game game{{}, World::Assets::OfTheGame};
    Ref<TwoBopsterSongUIDetail> popup;

    void SetUp() override {
        game.Open("ModeSelect4");
        ModeSelectController::ins->OnClickFreePlayTwoBopster();
        game.Step(30);
        Scenes::Find<TwoBopsterSongUI>()->Play();
        game.Step();
        popup = TwoBopsterSongUIDetail::ins;
        ASSERT_TRUE(popup->container->IsActive());
    }
    bool IsTurned(const Ref<Image>& picture) const { return picture->object().rotation.z == 180; }
};

TEST_F(TwoPlayersChoice, EachSingerFacesItsPlayer) {
    EXPECT_FALSE(IsTurned(popup->character1));
    EXPECT_TRUE(IsTurned(popup->character2));
    popup->SelectCharacter2();
    EXPECT_TRUE(IsTurned(popup->character1));
    EXPECT_FALSE(IsTurned(popup->character2));
    EXPECT_FALSE(popup->selectCharacter1->IsActive());
    EXPECT_TRUE(popup->selectCharacter2->IsActive());

    popup->PlaySong();
    EXPECT_TRUE(game.StepUntil([] { return Scenes::ActiveName() == "GameTwoBopster"; }));
    EXPECT_FALSE(LevelController::ins->isSelectPlayer1);
    EXPECT_THAT(game.problems, testing::IsEmpty());
}

TEST_F(TwoPlayersChoice, ChanceIsNotInterrupted) {
    popup->SelectRandomCharacter();
    game.Step(60);
    popup->PlaySong();
    popup->SelectRandomCharacter();
    game.Step(150);  // the longest one takes 3.1 s
    EXPECT_EQ(Scenes::ActiveName(), "ModeSelect4");
    popup->SelectCharacter2();
    EXPECT_FALSE(LevelController::ins->isSelectPlayer1) << "it has ended, and was not begun again";
}

}  // namespace
