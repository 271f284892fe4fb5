#pragma once

#include <utility>
#include <vector>

#include "core/Game.h"
#include "engine/animation/Animated.h"
#include "engine/video/VideoPlayer.h"

namespace game {

class GameController;

// The standstill of all that moves on the stage of a play, in a pause.
class StageFreeze {
public:
    explicit StageFreeze(const GameController& play) : play_(play) {}

    void Begin();  // again, for what has begun to move since
    void End();

private:
    const Object* AllOfStage() const;

    const GameController& play_;
    std::vector<std::pair<Ref<Animated>, float>> speeds_;  // from before
    std::vector<Ref<VideoPlayer>> films_;
};

}  // namespace game
