#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "core/Game.h"

namespace game {

struct ConversationLine {
    std::string speaker;     // "bf" is the player's character
    std::string expression;  // a state of the speaker's animator
    std::string text;
    std::string boxState;  // a trigger of the box's animator
    std::string sound;     // a clip of the box
};

// Reads what singers say to each other, from one of two kinds of text. Plain lines are all with an expression, or all
// without; a line without its text is left out:
//
//     :juno:You again?
//     :bf:laugh:Me again: with a better song.
//
//     {"dialogue": [{"portrait": "juno", "expression": "angry", "text": "No!", "boxState": "shout", "sound": "no"}]}
std::vector<ConversationLine> ReadConversation(std::string_view text);  // nothing when it can't be read

}  // namespace game
