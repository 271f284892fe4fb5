#pragma once

#include "battle/music/MusicController.h"

namespace game {

// A song of which nothing is heard: only its clock runs, for as long as the chart needs.
class SilentMusicPlayer : public MusicPlayer {
public:
    float length = 0;

    void LoadSongAudio(Shared<Song> played, Ref<MapData> stage) override;
    void Play() override;
    void Pause() override;
    float GetTime() const override;
    void ChangeTime(float time) override;
    float GetLength() const override { return length; }
    bool IsAudioReady() const override { return length > 0; }

private:
    float clockTime = 0;      // seconds, where it was set or stood last,
    double runningSince = 0;  // and when it went on from there
    bool isClockRunning = false;
};

// Keeps the time of a tune that only the player sings. It ends a moment after the last note.
class CharacterSimulatorMusicController : public MusicController {
public:
    void LoadMusic(Shared<Song> song) override;

protected:
    void ChooseMusicPlayer() override { musicPlayer = object().GetOrAdd<SilentMusicPlayer>(); }
};

}  // namespace game
