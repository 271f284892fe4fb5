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

// Plays a video on the SpriteRenderer beside it, behind everything that a camera sees, or wherever its texture is put.
// It sounds through the AudioSource beside it, and gets one when there is none. What is asked of it happens in later
// frames, and the events tell when.
class VideoPlayer : public Component {
public:
    Shared<VideoClip> clip;
    std::string link;          // instead of a clip: the path or web address of another video file
    bool playOnEnable = true;  // looked at in the first frame after that
    bool loop = false;
    float speed = 1;
    Ref<Camera> targetCamera;      // fills its view, as far as the shape of the picture allows
    Ref<Object> loadingIndicator;  // active while a video is prepared

    Event<> onPrepared;  // its first picture is there, and its length is known
    Event<> onStarted;   // after each Play
    Event<> onSeekCompleted;
    Event<> onEndReached;  // also at each turn of a loop
    Event<std::string> onError;
    Event<const Pixels&> onNewPicture;  // each one, before it is seen

    void Prepare();  // opens the clip or link, and waits at its start; Play does it when nobody has
    void Play();
    void Pause();
    void Stop();  // and back to the start
    void Seek(double seconds);

    bool IsPrepared() const { return texture_ != nullptr; }
    bool IsPlaying() const { return playing_; }
    double Position() const { return position_; }                      // seconds
    double Length() const;                                             // that of a link is known once it is prepared
    const Shared<Texture>& OutputTexture() const { return texture_; }  // nothing before that

    VideoPlayer();
    ~VideoPlayer() override;

protected:
    void OnEnable() override;
    void OnFrame() override;
    void OnDisable() override;

private:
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
    int askedIn_ = 0;  // the frame in which something was last asked of it
    bool enabledNow_ = false;
    bool seeking_ = false;
    bool playing_ = false;
    bool started_ = false;  // since it was last asked to play
};

}  // namespace engine
