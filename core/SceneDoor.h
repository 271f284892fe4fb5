#pragma once

#include "engine/interface/Image.h"
#include "engine/objects/Component.h"
#include "engine/sound/AudioSource.h"

namespace game {

using namespace engine;

// Leads to another scene: the picture and the music fade, and come up again on the other side.
class SceneDoor : public Component {
public:
    std::string scene;
    Ref<Image> curtain;
    Ref<AudioSource> music;

    Routine Enter();

protected:
    void OnStart() override;

private:
    bool entered_ = false;
};

}  // namespace game
