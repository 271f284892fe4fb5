#include "modes/singertest/CharacterSimulatorMusicController.h"

#include <algorithm>

#include "engine/objects/Describe.h"
#include "engine/time/Time.h"

namespace game {

void SilentMusicPlayer::LoadSongAudio(Shared<Song> played, Ref<MapData>) {
    BeginLoad(std::move(played));
    CheckLoadCompleted();
}

void SilentMusicPlayer::Play() {
    ChangeTime(GetTime());
    isClockRunning = true;
}

void SilentMusicPlayer::Pause() {
    ChangeTime(GetTime());
    isClockRunning = false;
}

float SilentMusicPlayer::GetTime() const {
    if (!isClockRunning) return clockTime;
    return std::min(clockTime + static_cast<float>(Time::SinceSceneLoad() - runningSince), length);
}

void SilentMusicPlayer::ChangeTime(float time) {
    clockTime = time;
    runningSince = Time::SinceSceneLoad();
}

void CharacterSimulatorMusicController::LoadMusic(Shared<Song> song) {
    float end = 0;
    for (const BoxBaseData& note : levelData->boxes) end = std::max(end, note.end_time());
    static_cast<SilentMusicPlayer&>(*musicPlayer).length = end + 1;
    currentSong->startTime = currentSong->endTime = 0;  // those of the song as it is heard elsewhere
    MusicController::LoadMusic(std::move(song));
}

DESCRIBE(SilentMusicPlayer, BASE(MusicPlayer))
DESCRIBE(CharacterSimulatorMusicController, BASE(MusicController))

}  // namespace game
