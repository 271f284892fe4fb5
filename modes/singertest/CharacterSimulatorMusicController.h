#pragma once

#include "battle/music/MusicController.h"

namespace game {

// A song of which nothing is heard: only its clock runs, for as long as the chart needs.
class SilentMusicPlayer : public MusicPlayer {
public:
    float length = 0;

    void LoadSongAudio(Shared<Song> played, Ref<MapData> stage) override;
    void Play() override { isClockRunning = true; }
    void Pause() override { isClockRunning = false; }
    float GetTime() const override { return clockTime; }
    void ChangeTime(float time) override { clockTime = time; }
    float GetLength() const override { return length; }
    bool IsAudioReady() const override { return length > 0; }

protected:
    void OnFrame() override;

private:
    float clockTime = 0;  // seconds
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
