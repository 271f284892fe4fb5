/*
 * Drives a decoder and a sound source from a state machine that runs once per frame. Public calls
 * set flags and a position; OnFrame later takes one step: finish preparing, finish seeking, start
 * or advance. A non-null texture_ means prepared, and askedIn_ holds those steps back during the
 * frame of the call. While sound is heard, its position is the clock for the pictures; otherwise
 * real time is added up.
 */
#include "engine/video/VideoPlayer.h"

#include <algorithm>
#include <cmath>

#include "engine/draw/SpriteRenderer.h"
#include "engine/objects/Describe.h"
#include "engine/time/Time.h"
#include "engine/video/PlatformVideos.h"
#include "engine/video/VideoDecoder.h"
#include "engine/window/Window.h"

namespace engine {

VideoPlayer::VideoPlayer() = default;
VideoPlayer::~VideoPlayer() = default;

void VideoPlayer::Prepare() {
    Pause();
    // Has to come before texture_ is cleared, because the backdrop is recognized by that texture.
    LeaveCamera();
    decoder_ = std::make_unique<VideoDecoder>(File(), Window::IsHeadless());
    texture_ = nullptr;
    position_ = 0;
    seeking_ = false;
    askedIn_ = Time::Frame();
    if (loadingIndicator) loadingIndicator->SetActive(true);
}

std::string VideoPlayer::File() const {
    if (link.empty() && clip) return clip->file;
    return isPlatformLink ? PlatformVideos::FileOf(link) : link;
}

void VideoPlayer::Play() {
    if (playing_ || !IsActive()) return;
    if (!decoder_) Prepare();
    if (IsAtEnd()) MoveTo(0);
    playing_ = true;
    // Also after a mere pause, so OnFrame passes through Start again, which resumes the sound and
    // raises onStarted.
    started_ = false;
    askedIn_ = Time::Frame();
}

void VideoPlayer::Pause() {
    playing_ = false;
    if (sound_) sound_->Pause();
}

void VideoPlayer::Stop() {
    Pause();
    if (decoder_) MoveTo(0);
}

void VideoPlayer::Seek(double seconds) {
    if (!decoder_) Prepare();
    if (sound_) sound_->Pause();
    // In a loop of 10 seconds, 23 becomes 3. As long as length_ is 0 nothing is wrapped, and
    // MoveTo raises negative times to 0.
    MoveTo(loop && length_ > 0 ? std::fmod(seconds, length_) : seconds);
    seeking_ = true;
    askedIn_ = Time::Frame();
}

// Who asks before this frame's picture is shown hears the sound of this frame.
double VideoPlayer::Position() const { return IsHeard() ? sound_->Position() : position_; }

bool VideoPlayer::IsHeard() const { return started_ && sound_ && sound_->IsPlaying(); }

double VideoPlayer::Length() const {
    if (texture_) return length_;
    return link.empty() && clip ? clip->length : 0;
}

void VideoPlayer::OnEnable() { enabledNow_ = true; }

void VideoPlayer::OnDisable() {
    Pause();
    LeaveCamera();
}

void VideoPlayer::OnFrame() {
    // The exchange lets each enabling count once. Play sets askedIn_, so the frame that starts it
    // goes no further than the check below.
    if (std::exchange(enabledNow_, false) && playOnEnable) Play();
    if (sound_) sound_->pitch = speed;
    if (!decoder_ || askedIn_ == Time::Frame() || !decoder_->IsReady()) return;
    // The text is kept in a local string, since Fail destroys the decoder before it raises onError
    // with it.
    if (const std::string error = decoder_->Error(); !error.empty()) return Fail(error);
    if (!texture_) return FinishPreparing();
    if (seeking_) return FinishSeeking();
    if (!playing_) return;
    if (!started_) return Start();
    Advance();
}

void VideoPlayer::FinishPreparing() {
    // Uses position_ rather than 0, so a Seek made during preparation already decides the first
    // picture.
    const auto first = decoder_->Take(position_);
    if (!first) return Fail("there is no picture at this place");
    length_ = decoder_->Length();
    texture_ = std::make_shared<Texture>(first->pixels);
    if (auto renderer = object().Get<SpriteRenderer>()) renderer->sprite = Sprite::Create(texture_);
    // Forgets the source of an earlier video, whose position would otherwise remain the clock of
    // one without sound.
    sound_ = nullptr;
    if (auto sound = decoder_->TakeSound()) {
        sound_ = object().GetOrAdd<AudioSource>();
        sound_->clip = std::make_shared<AudioClip>(std::move(sound->samples), 2, sound->sampleRate);
    }
    if (loadingIndicator) loadingIndicator->SetActive(false);
    onNewPicture.Raise(first->pixels);
    onPrepared.Raise();
}

void VideoPlayer::FinishSeeking() {
    seeking_ = false;
    // Seek paused the sound. If Start is still to come, it is left to that step, which also sets
    // the position.
    if (sound_ && playing_ && started_) sound_->Play();
    ShowPicture();
    onSeekCompleted.Raise();
}

void VideoPlayer::Start() {
    started_ = true;
    if (targetCamera) targetCamera->backdrop = texture_;
    if (sound_) {
        sound_->SetPosition(position_);
        sound_->Play();
    }
    onStarted.Raise();
}

void VideoPlayer::Advance() {
    // When the sound is not heard, for example because it is shorter than the pictures, time goes
    // on by itself: 0.02 seconds at speed 2 add 0.04.
    position_ = IsHeard() ? sound_->Position() : position_ + Time::RealDelta() * speed;
    ShowPicture();
    if (position_ < length_) return;
    if (loop) {
        MoveTo(0);
        if (sound_) sound_->Play();
    } else {
        position_ = length_;
        Pause();
    }
    // Comes after position and state are settled, so a handler can call Play and begin anew.
    onEndReached.Raise();
}

void VideoPlayer::Fail(const std::string& error) {
    Log::Error("The video of \"{0}\" can't be played: {1}", object().name, error);
    // Without a decoder OnFrame stays idle, and the next Play or Seek prepares from scratch.
    decoder_.reset();
    playing_ = false;
    if (loadingIndicator) loadingIndicator->SetActive(false);
    onError.Raise(error);
}

// Needs a decoder, which callers ensure first. Decoder and sound get the same clamped time, so
// they stay together.
void VideoPlayer::MoveTo(double seconds) {
    position_ = std::max(seconds, 0.0);
    decoder_->Seek(position_);
    if (sound_) sound_->SetPosition(position_);
}

void VideoPlayer::LeaveCamera() {
    // Another picture may have been put there meanwhile; that one is left alone.
    if (targetCamera && targetCamera->backdrop == texture_) targetCamera->backdrop = nullptr;
}

void VideoPlayer::ShowPicture() {
    auto next = decoder_->Take(position_);
    // Nothing new for this time: the picture already shown stays.
    if (!next) return;
    // A handler of onNewPicture may call Prepare, which clears texture_. This copy keeps the
    // texture alive for Replace.
    const Shared<Texture> texture = texture_;
    onNewPicture.Raise(next->pixels);
    Pixels earlier = texture->Replace(std::move(next->pixels));
    if (decoder_) decoder_->GiveBack(std::move(earlier));
}

DESCRIBE(VideoPlayer, BASE(Component) FIELDS(clip, link, isPlatformLink, playOnEnable, loop, speed, targetCamera,
                                             loadingIndicator, onPrepared, onStarted, onSeekCompleted, onEndReached,
                                             onError, onNewPicture) HANDLERS(Prepare, Play, Pause, Stop, Seek))

}  // namespace engine
