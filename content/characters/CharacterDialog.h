#pragma once

#include <string>

#include "core/Game.h"
#include "engine/objects/Component.h"

namespace game {

// Marks a singer who takes part in the talks of the story.
class CharacterDialog : public Component {
public:
    std::string dialogue_pos;  // where it stands then: a note for the makers of stages
};

}  // namespace game
