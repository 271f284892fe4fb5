#pragma once

#include <string>

#include "core/Game.h"
#include "engine/video/VideoPlayer.h"

namespace game::Skylane {

// Plays a video of a video platform on its object.
class MyYoutubePlayer : public Component {
public:
    bool autoPlayAfterLoaded = false;
    Event<> OnYoutubeLoadedError;

    void LoadYoutubeVideo(std::string address);
    void Play(float startTime);  // from there on, if it is above 0

protected:
    void OnCreate() override;

private:
    void OnLoaded();

    Ref<VideoPlayer> video_;
};

}  // namespace game::Skylane
