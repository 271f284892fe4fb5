// A pause in the middle of long notes: all fingers leave the screen, and come back when the song goes on.
#include <array>

#include "core/settings/SettingController.h"
#include "engine/input/Input.h"
#include "tests/WholePlay.h"

using namespace game;

namespace {

struct Row {
    const char* name;
    GameMode mode = GameMode::FreePlay;
    DifficultMode difficulty = DifficultMode::normal;
    // Handed to the setting for the delay of notes before the play starts.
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

class LongNotes : public WholePlay {
protected:
    // Gives null while no note fits, so it can serve as the condition of StepUntil. If several
    // fit, the last one visited is returned.
    BoxBase* HalfHeld() const {
        BoxBase* found = nullptr;
        play->notes.ForEach([&](BoxBase& note) {
            const bool isHeld = note.ActsOnTapArea() && note.canTouchLong && !note.isTouchEnded;
            const float share = note.holdProgress / note.sizeY;
            // The hold has well begun and more than half is still to come: a progress of 1.6 in a
            // size of 4 gives 0.4 and fits.
            if (isHeld && share > 0.3f && share < 0.5f) found = &note;
        });
        return found;
    }
};
class LongNotePause : public LongNotes, public testing::WithParamInterface<Row> {};
INSTANTIATE_TEST_SUITE_P(In, LongNotePause, testing::ValuesIn(rows), [](const auto& test) { return test.param.name; });

TEST_P(LongNotePause, CostsNothing) {
    SettingController::SetTimeNoteDelay(GetParam().lateEars, "");
    Start(GetParam().mode, GetParam().difficulty);
    for (int pauses = 0; pauses < 3; ++pauses) {
        StepUntil([&] { return HalfHeld(); });
        // A copy is needed, as the list of touches changes while the fingers are lifted below.
        const std::vector<Touch> down(Input::Touches().begin(), Input::Touches().end());
        Press("Screen/SafeArea/Pause");
        game.Step(10);
        for (const Touch& finger : down) Input::FeedTouch(finger.index, TouchPhase::Ended, finger.position);
        game.Step(10);
        Press("Screen/PauseScreen/Panel/Buttons/Play");
        while (!play->isPlaying()) game.Step();
        game.Step(2);
        // Fingers return only when the game is playing again. One that was already being lifted at
        // the pause held no note, and stays away.
        for (const Touch& finger : down) {
            if (!finger.IsLifted()) Input::FeedTouch(finger.index, TouchPhase::Began, finger.position);
        }
    }
    StepUntil([&] { return !play; });
    // The totals are read from DataTransaction, since the play itself is gone by now.
    EXPECT_EQ(DataTransaction::Instance().missCount, 0);
    EXPECT_EQ(DataTransaction::Instance().gameAccuracy, 100);
}

TEST_F(LongNotes, AreTakenUpByAKeyThatComesBackWhileTheGameCounts) {
    constexpr std::array keys{"D", "F", "J", "K"};
    for (const bool comesBack : {true, false}) {
        Start();
        StepUntil([&] { return HalfHeld(); });
        const BoxBase& note = *HalfHeld();
        Press("Screen/SafeArea/Pause");
        game.Step(10);
        Input::CancelAll();
        game.Step(10);
        Press("Screen/PauseScreen/Panel/Buttons/Play");
        game.Step(30);
        // The key has to come back during the countdown, so the countdown must still be running
        // after these 30 steps.
        ASSERT_TRUE(play->isPreparing());
        // Keys stand in the order of the lanes: a note in lane 2 takes J.
        if (comesBack) Input::FeedKey(keys[static_cast<std::size_t>(note.lane)], true);
        while (!note.isTouchEnded && !note.isTriggerMissed) game.Step();
        // The note is held to its full size exactly when the key came back. Without it, the loop
        // above ends by a miss.
        EXPECT_EQ(note.holdProgress == note.sizeY, comesBack);
        // Lets go of the key before the next round begins.
        Input::CancelAll();
    }
}

}  // namespace
