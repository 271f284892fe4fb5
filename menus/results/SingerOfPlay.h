#pragma once

#include "core/Game.h"
#include "engine/objects/Component.h"

namespace game {

// Beside the Animator of a singer on a result screen: it looks like the one who sang in the play, whom the player or
// the stage may have chosen. Without one, it stays as the scene shows it.
class SingerOfPlay : public Component {
public:
    bool isOpponent = false;

protected:
    void OnEnable() override;
};

}  // namespace game
