#pragma once

#include "battle/characters/Character.h"
#include "ui/Dialog.h"

namespace game {

// Beside the Dialog of a conversation on a stage. Its speakers are its own guests and singers of the stage, by the
// names of their objects, and "bf", whom the player sings as: the bubble points at them, and they move while their line
// is typed.
class SpeechBubble : public Component {
public:
    Ref<Object> tail;  // its tip is its pivot's x; hidden when nobody of that name is there

protected:
    void OnStart() override;
    void OnFrame() override;

private:
    Character* FindSinger(std::string_view name) const;
    void GiveWordTo(Character* singer);

    std::string speaker_;    // whose line it is,
    Ref<Character> singer_;  // and who that is on the stage
};

}  // namespace game
