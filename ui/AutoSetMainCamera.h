#pragma once

#include "core/Game.h"
#include "engine/video/VideoPlayer.h"

namespace game {

// Shows a video behind everything that the main camera sees.
class AutoSetMainCamera : public Component {
public:
    Ref<VideoPlayer> videoPlayer;

protected:
    void OnCreate() override;
};

}  // namespace game
