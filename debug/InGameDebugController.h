#pragma once

#include "core/Game.h"
#include "engine/interface/TextInput.h"

namespace game {

// For makers: what can be done to a running play. In development, F2 opens and closes the panel, and Ctrl with a key
// does without it: P pauses and goes on, N or Right plays the next song, Left the one before, R the same again, S swaps
// the sides, C changes the singers, E ends the song, D colours the opponent's notes, and B shows the banner.
// F takes all adverts away, in every scene.
class InGameDebugController : public Component {
public:
    Ref<Object> panel;
    Ref<TextInput> inputFieldNextGameIndex;  // which song DebugNextGame plays: its place in the list

    // --- The same song again, in another mode
    void DebugFreePlayGame();
    void DebugNoteUpGame();
    void DebugLandscapeGame();
    void DebugShootingGame();
    void DebugTwoBopsterGame();

    void DebugChangeCharacter();  // other singers, and the next time the usual ones
    void DebugSwapCharacter();
    void DebugNextGame();
    void DebugSkipTime(int seconds);
    void DebugGameOver() {}  // nothing to do in any mode
    void DebugEndGame();

protected:
    void OnFrame() override;
};

}  // namespace game
