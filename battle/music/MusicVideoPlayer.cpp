#include "battle/music/MusicVideoPlayer.h"

#include "battle/stage/MapData.h"
#include "engine/objects/Describe.h"

namespace game {

void MusicVideoPlayer::LoadSongAudio(Shared<Song> played, Ref<MapData> stage) {
    MusicPlayer::LoadSongAudio(std::move(played), stage);
    if (!stage || !stage->videoPlayer) return;
    videoPlayer = stage->videoPlayer;
    videoPlayer->playOnEnable = false;
    videoPlayer->Prepare();  // it may have begun with the stage, and waits for the music now
}

void MusicVideoPlayer::Play() {
    MusicPlayer::Play();
    if (videoPlayer && !videoPlayer->IsAtEnd()) videoPlayer->Play();  // it may be shorter than the song
}

void MusicVideoPlayer::Pause() {
    MusicPlayer::Pause();
    if (videoPlayer) videoPlayer->Pause();
}

DESCRIBE(MusicVideoPlayer, BASE(MusicPlayer))

}  // namespace game
