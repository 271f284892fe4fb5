#include "battle/hud/GameUI.h"
#include "battle/stage/InGameAnimationControl.h"
#include "core/GameConstants.h"
#include "tests/battle/SilentPlay.h"

using namespace game;
using testing::FloatNear;

namespace {

class StageShows : public SilentPlayTest {
protected:
    StageShows()
        : SilentPlayTest(
              {{"moves.xml", R"(<AnimatorController><state name="Bow" length="2" speed="2"/></AnimatorController>)"}}) {
    }
};

TEST_F(StageShows, ShowsItsIntroAsFarAsItIsNotSkipped) {
    GameConstants::MAP_ANIMATIONS_OUTSIDE_STORY = 1;
    struct Case {
        std::string animations;  // s can be skipped, u can't
        int skips;
        float seconds;  // until the song can begin
    };
    const Case cases[] = {{"", 0, 0},    {"s", 0, 1},   {"ss", 0, 2}, {"sss", 1, 0},
                          {"ssu", 1, 1}, {"sus", 1, 2}, {"us", 2, 0}};
    for (const auto& [animations, skips, seconds] : cases) {
        Open();
        play->gameState = GameState::PREPARING;
        for (const char kind : animations) {
            Object& shown = Object::Create("Show", &stage->object());
            shown.SetActive(false);
            shown.Add<Animator>().controller = Resources::Load<AnimatorController>("moves");
            shown.Add<InGameAnimationControl>().canIgnore = kind == 's';
            stage->listStartAnimation.push_back(shown);
        }
        play->StartIntroAnimations();
        EXPECT_FALSE(play->isReadyToStart);
        for (int i = 0; i < skips; ++i) play->SkipAnimation();
        int frames = 0;
        for (; !play->isReadyToStart && frames < 300 && !animations.empty(); ++frames) game.Step();
        EXPECT_THAT(frames / 60.0f, FloatNear(seconds, 0.07f)) << animations;
        EXPECT_FALSE(play->gameUI->gButtonSkip->IsActive()) << animations;
        play->SkipAnimation();
        EXPECT_EQ(play->gameState, GameState::PREPARING);
    }
}

}  // namespace
