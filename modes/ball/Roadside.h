#pragma once

#include "core/Game.h"
#include "modes/ball/Player.h"

namespace game {

// What stands beside the road. Its children come again and again, and the ball passes one with each beat of the music.
class Roadside : public Component {
public:
    Ref<Player> player;
    float beats = 1;  // from one to the next

protected:
    void OnFrame() override;
};

}  // namespace game
