#pragma once

#include <vector>

#include "engine/sound/AudioClip.h"
#include "ui/DoTrigger.h"

namespace game {

class PlaySoundTrigger : public DoTrigger {
public:
    std::vector<Shared<AudioClip>> listAudioClip;

    void Trigger() override;
};

}  // namespace game
