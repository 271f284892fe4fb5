#pragma once

#include <string>

#include "core/Game.h"
#include "engine/interface/Text.h"
#include "engine/tween/Tween.h"

namespace game {

// Types a line at the pace of all that is typed in the game.
Tween TypeLine(const Ref<Text>& label, std::string line);

// Types a text letter by letter, and clears it after a while.
class TextAnimation : public Component {
public:
    Ref<Text> textUI;
    bool isPlayAnimation = true;
    bool autoHideWhenFinish = true;
    int timeDisplayBeforeHide = 0;  // seconds

    void Play(std::string text);  // in place of an earlier one
};

}  // namespace game
