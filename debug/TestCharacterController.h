#pragma once

#include "battle/characters/Character.h"

namespace game {

// For makers: moves the character of the scene with the keys. 0 holds notes, 1 taps them and 2 misses them, in the
// direction of the arrow keys. A BPMTick stands beside it.
class TestCharacterController : public Component {
protected:
    void OnStart() override;
    void OnFrame() override;

private:
    enum class Mode { Hold, Tap, Miss };
    void Begin(int direction);

    Ref<Character> character_;
    Mode mode_ = Mode::Hold;
};

}  // namespace game
