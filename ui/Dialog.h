#pragma once

#include <string>

#include "core/Game.h"
#include "engine/objects/Component.h"

namespace game {

// A box in which the singers talk to each other, line by line.
class Dialog : public Component {
public:
    void Load(std::string path, Action onEnd);  // of the conversation; onEnd is called once, whatever happens
};

}  // namespace game
