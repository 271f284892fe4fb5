#pragma once

#include "core/Game.h"
#include "engine/interface/Text.h"

namespace game {

// Writes which version of the game this is.
class GameVersionInfo : public Component {
public:
    Ref<Text> gameVersionText;

protected:
    void OnStart() override;
};

}  // namespace game
