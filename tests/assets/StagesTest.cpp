// The stages of all songs, as they are played.
#include "battle/GameController.h"
#include "battle/events/DataEventHandler.h"
#include "battle/events/EventScriptReader.h"
#include "content/LevelController.h"
#include "engine/draw/Picture.h"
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
    game.Open("Game");
    LevelController::ins->StartGame(GameMode::FreePlay, GetParam(), false);
    game.Open("Game");
    ASSERT_TRUE(game.StepUntil([] { return GameController::THIS->isPlaying(); }, 0.1f));
    TakeStarsAway();
    game.Step(30, 0.1f);
    GameController::THIS->PauseGame();
    game.Step(15, 0.1f);  // the last hits fade away
    const Pixels paused = Picture::Capture();
    game.Step(4, 0.1f);
    EXPECT_EQ(Picture::Capture().rgba, paused.rgba);
    GameController::THIS->ResumeGame();
    game.Step(20, 0.1f);
    EXPECT_NE(Picture::Capture().rgba, paused.rgba);
}

TEST_P(Stage, DoesAllThatTheScriptOfItsSongSays) {
    const Game game({}, World::Assets::OfTheGame);
    const auto stage = Resources::Load<Template>("maps/" + GetParam());
    for (const auto* events : stage->Root().GetAllInChildren<DataEventHandler>(Search::IncludeInactive)) {
        if (!events->eventLua) continue;
        for (const auto read : {EventScriptReader::ReadStepEvents, EventScriptReader::ReadBeatEvents}) {
            for (const NoteEventData& event : read(events->eventLua->text)) {
                EXPECT_THAT(events->listNoteEvents,
                            testing::Contains(testing::Field(&ZRB::NoteEventItem::noteTag, event.tag)));
            }
        }
    }
    EXPECT_THAT(game.problems, testing::IsEmpty());
}

}  // namespace
