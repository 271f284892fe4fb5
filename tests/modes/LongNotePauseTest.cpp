// A pause in the middle of long notes: all fingers leave the screen, and come back when the song goes on.
#include "core/settings/SettingController.h"
#include "engine/input/Input.h"
#include "tests/WholePlay.h"

using namespace game;

namespace {

struct Row {
    const char* name;
    GameMode mode = GameMode::FreePlay;
    DifficultMode difficulty = DifficultMode::normal;
    float lateEars = 0;  // milliseconds, as of wireless headphones
};
using enum GameMode;
const Row rows[] = {{"FreePlay"},
                    {"Hell", FreePlay, DifficultMode::hell},
                    {"Wireless", FreePlay, DifficultMode::normal, 250},
                    {"NoteUp", FreePlayNoteUp},
                    {"Landscape", FreePlayLandscape},
                    {"LandscapeNoteUp", FreePlayNoteUpLandscape},
                    {"TwoPlayers", TwoBopster}};

class LongNotePause : public WholePlay, public testing::WithParamInterface<Row> {
protected:
    bool IsHalfHeld() const {
        bool found = false;
        play->notes.ForEach([&](const BoxBase& note) {
            const bool isHeld = note.ActsOnTapArea() && note.canTouchLong && !note.isTouchEnded;
            found |= isHeld && note.holdProgress > note.sizeY * 0.3f && note.holdProgress < note.sizeY * 0.5f;
        });
        return found;
    }
};
INSTANTIATE_TEST_SUITE_P(In, LongNotePause, testing::ValuesIn(rows), [](const auto& test) { return test.param.name; });

TEST_P(LongNotePause, CostsNothing) {
    SettingController::SetTimeNoteDelay(GetParam().lateEars, "");
    Start(GetParam().mode, GetParam().difficulty);
    for (int pauses = 0; pauses < 3; ++pauses) {
        StepUntil([&] { return IsHalfHeld(); });
        const std::vector<Touch> down(Input::Touches().begin(), Input::Touches().end());
        Press("Screen/SafeArea/Pause");
        game.Step(10);
        for (const Touch& finger : down) Input::FeedTouch(finger.index, TouchPhase::Ended, finger.position);
        game.Step(10);
        Press("Screen/PauseScreen/Panel/Buttons/Play");
        while (!play->isPlaying()) game.Step();
        game.Step(2);
        for (const Touch& finger : down) {
            if (!finger.IsLifted()) Input::FeedTouch(finger.index, TouchPhase::Began, finger.position);
        }
    }
    StepUntil([&] { return !play; });
    EXPECT_EQ(DataTransaction::Instance().missCount, 0);
    EXPECT_EQ(DataTransaction::Instance().gameAccuracy, 100);
}

}  // namespace
