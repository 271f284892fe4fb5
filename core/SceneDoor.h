#pragma once

#include "engine/interface/Image.h"
#include "engine/objects/Component.h"
#include "engine/sound/AudioSource.h"

namespace game {

using namespace engine;

// Leads to another scene: picture and music fade out, and the door of the other scene fades its picture in.
class SceneDoor : public Component {
public:
    std::string scene;
    Ref<Image> curtain;
    Ref<AudioSource> music;

    Routine Enter();

protected:
    void OnStart() override;

private:
    bool isEntered_ = false;
};

}  // namespace game
