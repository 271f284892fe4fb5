// The stages of all songs, as they are played.
#include "battle/GameController.h"
#include "battle/events/DataEventHandler.h"
#include "battle/events/EventScriptReader.h"
#include "content/LevelController.h"
#include "core/settings/SettingController.h"
#include "engine/animation/Animator.h"
#include "engine/animation/PosedFigure.h"
#include "engine/draw/Picture.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/storage/Resources.h"
#include "tests/Fingers.h"
#include "tests/Game.h"

using namespace game;

namespace {

class Stage : public testing::TestWithParam<std::string> {};
INSTANTIATE_TEST_SUITE_P(Every, Stage, testing::ValuesIn(Songs()));
INSTANTIATE_TEST_SUITE_P(Free, Stage, testing::Values("late-show"));

TEST_P(Stage, StandsStillInAPause) {
    Game game({}, World::Assets::OfTheGame);
    // The scene is opened twice: StartGame is called on LevelController::ins in the first one and
    // chooses the song, and the second one is then played with it.
    game.Open("Game");
    LevelController::ins->StartGame(GameMode::FreePlay, GetParam(), false);
    game.Open("Game");
    ASSERT_TRUE(game.StepUntil([] { return GameController::THIS->isPlaying(); }, 0.1f));
    TakeStarsAway();
    game.Step(30, 0.1f);
    GameController::THIS->PauseGame();
    game.Step(15, 0.1f);  // the last hits fade away
    // Taken only after the hits have faded, because the pictures are compared byte by byte and any
    // leftover movement would count as a difference.
    const Pixels paused = Picture::Capture();
    game.Step(4, 0.1f);
    EXPECT_EQ(Picture::Capture().rgba, paused.rgba);
    GameController::THIS->ResumeGame();
    game.Step(20, 0.1f);
    // Without this, a stage that never moves at all would pass as one that stands still in a
    // pause.
    EXPECT_NE(Picture::Capture().rgba, paused.rgba);
}

// How bright each picture of a stage is, and each part of its figures.
std::vector<float> Brightness(const Object& stage) {
    std::vector<float> lights;
    const auto add = [&](Color color, float size) {
        // The mean of the three colours, dimmed by transparency and by a size below 1. White at
        // half alpha and scale 2 gives 0.5, and a light that shrinks to nothing counts as dark,
        // though its colour stays the same.
        lights.push_back((color.r + color.g + color.b) / 3 * color.a * std::min(size, 1.0f));
    };
    for (const auto* picture : stage.GetAllInChildren<SpriteRenderer>()) {
        // A mirrored picture has a negative scale and is as bright as any other.
        add(picture->color, std::abs(picture->object().scale.x));
        const auto figure = std::dynamic_pointer_cast<PosedFigure>(picture->sprite);
        const auto animator = picture->object().Get<Animator>();
        if (!figure || !animator) continue;
        // The names of the parts come from the figure of the animator's controller, their present
        // colours from the posed one. So each of these parts must be found there.
        for (const Figure::Part& part : animator->controller->figure->parts) add(figure->Find(part.name)->color, 1);
    }
    return lights;
}

// Apart from Stage because it takes one more stage, "hot-air", which the tests of Stage don't run
// with.
class StageLights : public testing::TestWithParam<std::string> {};
INSTANTIATE_TEST_SUITE_P(Every, StageLights, testing::ValuesIn(Songs()));
INSTANTIATE_TEST_SUITE_P(Free, StageLights, testing::Values("late-show", "hot-air"));

TEST_P(StageLights, FlashOnlyForThoseWhoWantIt) {
    Game game({}, World::Assets::OfTheGame);
    game.Open("Game");
    LevelController::ins->StartGame(GameMode::FreePlay, GetParam(), false);
    game.Open("Game");
    const Ref play = GameController::THIS;
    ASSERT_TRUE(game.StepUntil([&] { return play->isPlaying(); }, 0.1f));
    TakeStarsAway();
    Fingers fingers;
    // Plays on in every frame but compares the lights only in each sixth, ten times a second. A
    // light flashes when it has gained more than 0.1 since the last look: from 0.2 to 0.35 counts,
    // from 0.2 to 0.28 doesn't.
    const auto countFlashes = [&](int seconds) {
        int flashes = 0;
        std::vector<float> last;
        for (int frame = 0; frame < seconds * 60; ++frame) {
            fingers.Move(*play);
            game.Step();
            if (frame % 6 != 0) continue;
            const std::vector<float> lights = Brightness(play->mapData->object());
            // Lights are matched by their index. At the first look, or when their number has
            // changed, there is nothing to compare with, and that look counts no flash.
            for (std::size_t i = 0; i < lights.size() && lights.size() == last.size(); ++i) {
                flashes += lights[i] > last[i] + 0.1f;
            }
            last = lights;
        }
        return flashes;
    };
    // Compares two truths: the tutorial must have no flash at all, every other stage at least one.
    EXPECT_EQ(countFlashes(10) > 0, GetParam() != "tutorial") << "where there are no lights";
    SettingController::SetFlashLightEnable(0);  // in the middle of the song
    // Half a second in which a flash that has already begun may end.
    game.Step(30);
    EXPECT_EQ(countFlashes(10), 0);
}

TEST_P(Stage, DoesAllThatTheScriptOfItsSongSays) {
    const Game game({}, World::Assets::OfTheGame);
    const auto stage = Resources::Load<Template>("maps/" + GetParam());
    for (const auto* events : stage->Root().GetAllInChildren<DataEventHandler>(Search::IncludeInactive)) {
        if (!events->eventLua) continue;
        for (const auto read : {EventScriptReader::ReadStepEvents, EventScriptReader::ReadBeatEvents}) {
            // Only this direction is checked: a tag in the script must be in the list of the
            // handler, but the list may hold more.
            for (const NoteEventData& event : read(events->eventLua->text)) {
                EXPECT_THAT(events->listNoteEvents,
                            testing::Contains(testing::Field(&ZRB::NoteEventItem::noteTag, event.tag)));
            }
        }
    }
    EXPECT_THAT(game.problems, testing::IsEmpty());
}

}  // namespace
