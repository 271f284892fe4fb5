#pragma once

#include "core/Game.h"
#include "engine/objects/Object.h"
#include "engine/sound/AudioClip.h"

namespace game {

// A count-in of the stage's own: what is shown and heard before the song. Nothing reads it yet: all stages have that of
// the HUD.
class IntroData : public Component {
public:
    Ref<Object> readySprite, setSprite, goSprite;
    Shared<AudioClip> intro3Clip, intro2Clip, intro1Clip, introGoClip;
};

}  // namespace game
