#pragma once

#include <vector>

#include "core/Game.h"
#include "engine/objects/Component.h"
#include "engine/sound/AudioClip.h"

namespace game {

// Plays clips when its object disappears.
class PlaySoundOnDisable : public Component {
public:
    std::vector<Shared<AudioClip>> listAudioClip;

protected:
    void OnDisable() override;
};

}  // namespace game
