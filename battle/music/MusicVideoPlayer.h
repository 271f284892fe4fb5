#pragma once

#include "battle/music/MusicPlayer.h"
#include "engine/video/VideoPlayer.h"

namespace game {

// Lets the video of the stage run beside the music.
class MusicVideoPlayer : public MusicPlayer {
public:
    using MusicPlayer::LoadSongAudio;
    void LoadSongAudio(Shared<Song> song, Ref<MapData> stage) override;
    void Play() override;
    void Pause() override;

private:
    Ref<VideoPlayer> videoPlayer;
};

}  // namespace game
