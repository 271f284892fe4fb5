#pragma once

#include <memory>
#include <string>

#include "engine/draw/Camera.h"
#include "engine/objects/Component.h"
#include "engine/objects/Event.h"
#include "engine/sound/AudioSource.h"
#include "engine/video/VideoClip.h"

namespace engine {

class VideoDecoder;

// Plays a video: on the SpriteRenderer of the same object, or as the backdrop of a camera. Its sound comes from the
// AudioSource of the same object, which is added when there is none. Prepare, Play and Seek take effect in later
// frames; the events say when.
class VideoPlayer : public Component {
public:
    Shared<VideoClip> clip;
    std::string link;             // the path or web address of a video file, used instead of the clip
    bool isPlatformLink = false;  // it leads to a video platform: see PlatformVideos.h
    bool playOnEnable = true;     // in the next frame, so that code can still change it after adding the component
    bool loop = false;
    float speed = 1;
    Ref<Camera> targetCamera;      // shows the video behind everything else, as large as fits
    Ref<Object> loadingIndicator;  // active while a video is prepared

    Event<> onPrepared;  // the first picture and the length are known
    Event<> onStarted;   // after each Play
    Event<> onSeekCompleted;
    Event<> onEndReached;  // also at the end of each repetition of a loop
    Event<std::string> onError;
    Event<const Pixels&> onNewPicture;  // each one, before it is shown

    void Prepare();  // opens the clip or link, and waits at its start; Play does it, too, if needed
    void Play();
    void Pause();
    void Stop();                // goes back to the start
    void Seek(double seconds);  // of a loop, also beyond its first end

    bool IsPrepared() const { return texture_ != nullptr; }
    bool IsPlaying() const { return playing_; }
    bool IsAtEnd() const { return IsPrepared() && position_ >= length_; }  // Play then begins anew
    double Position() const;                                               // seconds
    double Length() const;                                                 // seconds; for a link 0 until it is prepared

    VideoPlayer();
    ~VideoPlayer() override;

protected:
    void OnEnable() override;
    void OnFrame() override;
    void OnDisable() override;

private:
    std::string File() const;
    bool IsHeard() const;
    void FinishPreparing();
    void FinishSeeking();
    void Start();
    void Advance();
    void Fail(const std::string& error);
    void MoveTo(double seconds);
    void ShowPicture();
    void LeaveCamera();

    std::unique_ptr<VideoDecoder> decoder_;
    Shared<Texture> texture_;
    Ref<AudioSource> sound_;
    double position_ = 0, length_ = 0;
    int askedIn_ = 0;  // the frame of the last call, which takes effect in a later one
    bool enabledNow_ = false;
    bool seeking_ = false;
    bool playing_ = false;
    bool started_ = false;  // since the last Play
};

}  // namespace engine
