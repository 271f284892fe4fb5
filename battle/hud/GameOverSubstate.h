#pragma once

#include "core/Game.h"
#include "engine/animation/AnimationClip.h"
#include "engine/sound/AudioClip.h"

namespace game {

// The sounds of a stage's own game-over animation, whose events call these.
class GameOverSubstate : public Component {
public:
    Shared<AnimationClip> deathAnim;  // for whoever makes the stage
    Shared<AudioClip> deathSound, loopSound, endSound;

    void firstDeath();
    void coolStartDeath();
    void endBullshit();
};

}  // namespace game
