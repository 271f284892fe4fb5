#pragma once

#include "core/Game.h"
#include "engine/video/VideoPlayer.h"

namespace game {

// Lets a scene file say what happens when a video begins, and when it comes to its end.
class VideoPlayerListener : public Component {
public:
    Ref<VideoPlayer> videoPlayer;
    Event<> OnVideoStart;
    Event<> OnVideoStop;

protected:
    void OnStart() override;
};

}  // namespace game
