#pragma once

#include "battle/music/MusicPlayer.h"
#include "engine/video/VideoPlayer.h"

namespace game {

// Plays the video of the VideoPlayer beside it, a clip or a link to a video platform. That one stands after it, so that
// scenes call this one's Play. On a stage, it can be the music of the song, or a picture to the song's own sounds, which
// it follows. Others are films, which are preloaded and then played. Where nobody asks for one, as on the preview of a
// stage, the VideoPlayer begins by itself.
class YoutubeVideoPlayer : public MusicPlayer {
public:
    Ref<VideoPlayer> videoPlayer;
    int startTime = 0;          // seconds into the video at which it begins,
    int endTime = 0;            // and ends; at 0 or below, with the video
    Ref<Object> gLoadingError;  // shown in place of a video that doesn't come

    void Preload();  // a film, which can be played once it is ready and sought, unless there is an error
    bool isYoutubeReadyToStart = false;
    bool isVideoPlayerSeekComplete = false;
    bool isYoutubeLoadError = false;
    bool IsPreloaded() const { return isYoutubeReadyToStart && isVideoPlayerSeekComplete && !isYoutubeLoadError; }

    // A song waits for its video, but not for ever: without the picture it goes on, and without the sound it fails. A
    // clip of the caller is played without the video.
    void LoadSongAudio(Shared<Song> song, Ref<MapData> stage) override;
    void LoadSongAudio(Shared<Song> song, Shared<AudioClip> clip) override;
    bool IsAudioReady() const override;

    void Play() override;  // once it is sought
    void Pause() override;
    bool isPlayed = false;  // has been told to, even if it is paused now
    float GetTime() const override;
    void ChangeTime(float time) override;
    float GetLength() const override;
    void SetVolume(bool voice, float volume) override;  // not of the video's own sound
    void ChangePlaybackSpeed(float speed) override;

protected:
    void OnCreate() override;
    void OnFrame() override;

private:
    void OnVideoReadyToStart();
    void OnSeekComplete();
    void OnLoadError(std::string reason);
    Routine CheckYoutubeError();
    void GiveUpVideo();
    Routine PlayOnceSought();
    void PlayVideo();

    bool isVideoOnly = false;     // the song has sounds of its own
    bool isWithoutVideo = false;  // it doesn't come
    Routine start_;
};

}  // namespace game
