#include "battle/stage/StageShow.h"

#include "battle/hud/GameUI.h"
#include "battle/stage/InGameAnimationControl.h"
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

TEST_F(StageShows, LastAsLongAsTheyAreNotSkippedAndEndOnce) {
    struct Case {
        std::string parts;  // of a second; s can be skipped, u can't
        int skips;
        float seconds;
    };
    const Case cases[] = {{"", 0, 0},    {"s", 0, 1},   {"ss", 0, 2}, {"sss", 1, 0},
                          {"ssu", 1, 1}, {"sus", 1, 2}, {"us", 2, 0}};
    for (const auto& [parts, skips, seconds] : cases) {
        Open();
        play->gameState = GameState::PREPARING;
        std::vector<Ref<Object>> list;
        for (const char kind : parts) {
            Object& shown = Object::Create("Show", &stage->object());
            shown.SetActive(false);
            shown.Add<Animator>().controller = Resources::Load<AnimatorController>("moves");
            shown.Add<InGameAnimationControl>().canIgnore = kind == 's';
            list.emplace_back(shown);
        }
        int ends = 0;
        play->stageShow.Begin(list, [&] { ++ends; });
        for (int i = 0; i < skips; ++i) play->SkipAnimation();
        int frames = 0;
        for (; ends == 0 && frames < 300; ++frames) game.Step();
        EXPECT_THAT(frames / 60.0f, FloatNear(seconds, 0.07f)) << parts;
        EXPECT_FALSE(play->gameUI->gButtonSkip->IsActive()) << parts;
        play->SkipAnimation();
        play->SkipAnimationOld();
        Wait(1);
        EXPECT_EQ(ends, 1) << parts;
    }
}

}  // namespace
