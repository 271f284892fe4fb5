#pragma once

#include <vector>

#include "core/Game.h"
#include "engine/objects/Component.h"
#include "engine/sound/AudioClip.h"

namespace game {

// Plays clips when its object appears. They end with it, since the next screen has music of its own. Those of more than
// ten seconds are music: they become that of the menus, and when they wait, what plays until then ends at once.
class PlaySoundOnEnable : public Component {
public:
    std::vector<Shared<AudioClip>> listAudioClip;
    float timeDelay = 0;  // seconds of game time

protected:
    void OnEnable() override;

private:
    void Play();
};

}  // namespace game
