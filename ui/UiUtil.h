#pragma once

#include "core/Game.h"
#include "engine/objects/Component.h"

namespace game {

// What buttons of any screen can call.
class UiUtil : public Component {
public:
    void OpenStore();  // the page of the game
};

}  // namespace game
