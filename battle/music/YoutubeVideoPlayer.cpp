#include "battle/music/YoutubeVideoPlayer.h"

#include <algorithm>
#include <cmath>

#include "battle/stage/MapData.h"
#include "core/GameConstants.h"
#include "engine/objects/Describe.h"
#include "engine/time/Time.h"
#include "media/SongVolume.h"

namespace game {

void YoutubeVideoPlayer::OnCreate() {
    MusicPlayer::OnCreate();
    auto& sound = object().GetOrAdd<AudioSource>();
    UseSongVolume(sound);
    sound.volume = 0;  // on the preview of a stage, there is music already
    videoPlayer = object().GetOrAdd<VideoPlayer>();
    videoPlayer->isPlatformLink = true;
    videoPlayer->onPrepared.Add(*this, &YoutubeVideoPlayer::OnVideoReadyToStart);
    videoPlayer->onSeekCompleted.Add(*this, &YoutubeVideoPlayer::OnSeekComplete);
    videoPlayer->onError.Add(*this, &YoutubeVideoPlayer::OnLoadError);
}

// --- Until it is ready

void YoutubeVideoPlayer::Preload() {
    isYoutubeReadyToStart = isVideoPlayerSeekComplete = isYoutubeLoadError = isWithoutVideo = false;
    videoPlayer->playOnEnable = false;
    videoPlayer->Prepare();
}

void YoutubeVideoPlayer::LoadSongAudio(Shared<Song> played, Ref<MapData> stage) {
    isVideoOnly = stage && stage->isYoutubeVideoOnly;
    if (isVideoOnly) {
        MusicPlayer::LoadSongAudio(std::move(played), stage);
    } else {
        BeginLoad(std::move(played));
    }
    Preload();
    StartRoutine(CheckYoutubeError());
}

void YoutubeVideoPlayer::LoadSongAudio(Shared<Song> played, Shared<AudioClip> clip) {
    isVideoOnly = isWithoutVideo = isYoutubeReadyToStart = true;
    videoPlayer->playOnEnable = false;
    videoPlayer->Pause();
    MusicPlayer::LoadSongAudio(std::move(played), std::move(clip));
}

bool YoutubeVideoPlayer::IsAudioReady() const {
    return isYoutubeReadyToStart && (!isVideoOnly || MusicPlayer::IsAudioReady());
}

void YoutubeVideoPlayer::OnVideoReadyToStart() {
    if (isYoutubeReadyToStart || isWithoutVideo) return;
    isYoutubeReadyToStart = true;
    ChangeTime(0);
    if (song) CheckLoadCompleted();
}

void YoutubeVideoPlayer::OnSeekComplete() {
    isVideoPlayerSeekComplete = true;
    if (gLoadingError) gLoadingError->SetActive(false);
    if (isVideoOnly && musicSource->IsPlaying()) PlayVideo();  // it may have been over
}

void YoutubeVideoPlayer::OnLoadError(std::string) {
    if (song) return GiveUpVideo();
    isYoutubeReadyToStart = isVideoPlayerSeekComplete = isYoutubeLoadError = isWithoutVideo = true;
}

// The time that the game spends in the background doesn't count.
Routine YoutubeVideoPlayer::CheckYoutubeError() {
    for (float waited = 0; waited < GameConstants::VIDEO_LOAD_WAIT; waited += Time::RealDelta()) co_yield NextFrame();
    if (!videoPlayer->IsPlaying() && !isYoutubeReadyToStart) GiveUpVideo();
}

void YoutubeVideoPlayer::GiveUpVideo() {
    if (std::exchange(isWithoutVideo, true)) return;
    const auto& indicator = videoPlayer->loadingIndicator;
    if (indicator && indicator->Parent()) indicator->Parent()->SetActive(false);
    if (gLoadingError) gLoadingError->SetActive(true);
    if (!isVideoOnly) return onLoadMusicError.Raise();
    isYoutubeReadyToStart = isVideoPlayerSeekComplete = true;
    CheckLoadCompleted();
}

// --- While it plays

void YoutubeVideoPlayer::Play() {
    object().SetActive(true);
    isPlayed = true;
    object().Get<AudioSource>()->volume = isVideoOnly ? 0 : 1;
    StopRoutine(start_);
    start_ = StartRoutine(PlayOnceSought());
}

Routine YoutubeVideoPlayer::PlayOnceSought() {
    while (!isVideoPlayerSeekComplete && !isWithoutVideo) co_yield NextFrame();
    if (isVideoOnly) MusicPlayer::Play();
    PlayVideo();
}

// A picture that ends before the song stays on its last one.
void YoutubeVideoPlayer::PlayVideo() {
    if (!isWithoutVideo && !(isVideoOnly && videoPlayer->IsAtEnd())) videoPlayer->Play();
}

void YoutubeVideoPlayer::Pause() {
    StopRoutine(start_);
    if (isVideoOnly) MusicPlayer::Pause();
    videoPlayer->Pause();
}

// Keeps the picture with the song, also when a frame has taken long: it hurries a little, or waits.
void YoutubeVideoPlayer::OnFrame() {
    if (!isVideoOnly || isWithoutVideo || !musicSource->IsPlaying() || !videoPlayer->IsPlaying()) return;
    const double late = std::remainder(startTime + GetTime() - videoPlayer->Position(), videoPlayer->Length());
    videoPlayer->speed = musicSource->pitch * static_cast<float>(std::clamp(1 + 2 * late, 0.5, 2.0));
}

void YoutubeVideoPlayer::ChangeTime(float time) {
    if (isVideoOnly) MusicPlayer::ChangeTime(time);
    if (isWithoutVideo) return;
    isVideoPlayerSeekComplete = false;
    videoPlayer->Seek(static_cast<float>(startTime) + time);
}

float YoutubeVideoPlayer::GetTime() const {
    if (isVideoOnly) return MusicPlayer::GetTime();
    return static_cast<float>(videoPlayer->Position() - startTime);
}

float YoutubeVideoPlayer::GetLength() const {
    if (isVideoOnly) return MusicPlayer::GetLength();
    const double end = endTime > 0 ? std::min<double>(endTime, videoPlayer->Length()) : videoPlayer->Length();
    return static_cast<float>(std::max(end - startTime, 0.0));
}

void YoutubeVideoPlayer::SetVolume(bool voice, float volume) {
    if (isVideoOnly) MusicPlayer::SetVolume(voice, volume);
}

void YoutubeVideoPlayer::ChangePlaybackSpeed(float speed) {
    if (isVideoOnly) MusicPlayer::ChangePlaybackSpeed(speed);
    videoPlayer->speed = speed;
}

DESCRIBE(YoutubeVideoPlayer, BASE(MusicPlayer) FIELDS(startTime, endTime, gLoadingError) HANDLERS(Play, Pause))

}  // namespace game
