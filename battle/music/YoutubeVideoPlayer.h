#pragma once

#include "battle/music/MusicPlayer.h"

namespace game {

// A video that is streamed: the music of a song, or something that a stage shows. So far only what the play asks of it.
class YoutubeVideoPlayer : public MusicPlayer {
public:
    bool isYoutubeReadyToStart = false;
    bool isVideoPlayerSeekComplete = false;
    bool isYoutubeLoadError = false;
    bool isPlayed = false;

    virtual void Preload() = 0;
};

}  // namespace game
