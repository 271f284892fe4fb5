#pragma once

#include "core/Game.h"
#include "engine/objects/Component.h"

namespace game {

// On an object that a stage shows before or after the song. Those without one get it when they are played.
class InGameAnimationControl : public Component {
public:
    bool canIgnore = true;  // the player may skip it
    bool isPlayed = false;  // it has begun, or was skipped, and won't be shown again
};

}  // namespace game
