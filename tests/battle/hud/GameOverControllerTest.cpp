#include "battle/hud/GameOverController.h"

#include "battle/hud/GameUI.h"
#include "content/LevelController.h"
#include "core/GameConstants.h"
#include "engine/input/Input.h"
#include "engine/interface/Image.h"
#include "tests/battle/Play.h"

using namespace game;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// The panel of the game, after a loss that nothing revives any more.
struct GameOverControllerTest : testing::Test {
    Game game{{{"scenes/Play.xml", R"(<scene>
        <object name="LevelController"><LevelController songData="catalogue/SongData"/></object>
        <object name="AdsManager"><AdsManager/></object>
        <object name="Camera" position="0 0 -10"><Camera/></object>
        <object name="GameController"><Play/></object>
        <object name="Stage">
            <MapData myPlayer="Player"/>
            <object name="Player" position="2 -1"><Character icon="characters/mika/icon"/></object>
            <object name="Own" active="false"><Animator/></object>
        </object>
        <object template="battle/Hud"><object name="GameOver"><Canvas camera="Camera"/></object></object></scene>)"}},
              World::Assets::OfTheGameButScenes};
    GameUI* ui = nullptr;
    Play* play = nullptr;
    GameOverController* panel = nullptr;

    void SetUp() override {
        game.Open("Play");
        ui = Scenes::Find<GameUI>();
        play = Scenes::Find<Play>();
        play->mapData = Scenes::Find<MapData>();
        play->gameUI = ui;
        panel = ui->gGameOver->Get<GameOverController>();
        LevelController::ins->numRevival = GameConstants::MAX_REVIVALS;
    }
    Animator& OwnAnimation() const { return *play->mapData->object().Find("Own")->Get<Animator>(); }
};

TEST_F(GameOverControllerTest, TheFaceOfThePlayerGlidesToTheMiddleAndTheButtonFollows) {
    ui->ShowGameOverScreen(nullptr);
    const Vector3 start = panel->charSprite->WorldPosition();
    EXPECT_NEAR(start.x, 2, 1e-3);
    EXPECT_NEAR(start.y, -1, 1e-3);
    EXPECT_TRUE(panel->charSprite->Get<Image>()->sprite) << "also of a character who has only one face";
    EXPECT_EQ(panel->btnNext->scale.x, 0);
    game.Step(11, 0.1f);
    EXPECT_NEAR(glm::length(panel->charSprite->WorldPosition()), 0, 0.1f);
    game.Step(6, 0.1f);
    EXPECT_FLOAT_EQ(panel->btnNext->scale.x, 0.6f);

    panel->OnClickNextBtn();
    EXPECT_THAT(play->seen, ElementsAre("lost"));
    EXPECT_FALSE(panel->object().IsActive());
}

TEST_F(GameOverControllerTest, TheBackKeyGoesOn) {
    ui->ShowGameOverScreen(nullptr);
    game.Step(17, 0.1f);
    Input::FeedKey("Escape", true);
    game.Step(10);
    EXPECT_THAT(play->seen, ElementsAre("lost"));
}

TEST_F(GameOverControllerTest, AStageCanShowItsOwnAnimation) {
    play->mapData->animCustomGameOver = OwnAnimation();
    ui->ShowGameOverScreen(&OwnAnimation());
    EXPECT_TRUE(OwnAnimation().IsActive());
    for (const auto& each : panel->listGameOverObject) EXPECT_FALSE(each->IsActive());

    panel->OnClickNextBtn();
    game.Step(3, 0.1f);
    panel->OnClickNextBtn();
    EXPECT_THAT(play->seen, IsEmpty()) << "it gets a second for its end";
    game.Step(30, 0.1f);
    EXPECT_THAT(play->seen, ElementsAre("lost"));
    EXPECT_FALSE(panel->object().IsActive());
    EXPECT_FALSE(OwnAnimation().IsActive());
}

}  // namespace
