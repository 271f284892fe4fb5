#pragma once

#include "battle/GameController.h"
#include "content/LevelController.h"
#include "tests/Game.h"

// A clock that is set by hand.
class SilentClock : public game::MusicController {
public:
    float time = 30;
    bool isPlaying = true;

    float GetCurrentTimePlay() const override { return time; }
    void SetTimePlayMusic(float to) override { time = to; }
    void PlayMusic() override { isPlaying = true; }
    void PauseMusic() override { isPlaying = false; }
    void DebugSeekNoteToTime(float) override {}
    bool CanStartGame() const override { return true; }

protected:
    void OnStart() override {}
    void OnFrame() override {}
};

// A play without notes and music, for all that happens around them.
class SilentPlay : public game::GameController {
public:
    using GameController::stageShow;

    float GetAccuracy() const override { return 95; }
    int GetCoinBonus(game::PlayResult result) const override { return result == game::PlayResult::WIN ? 5 : 0; }
    void UpdateTapAreaPosition(float) override {}

protected:
    void OnCreate() override;
    void OnStart() override {}
    void OnFrame() override {}
    void ResetPools(bool) override {}
    void RepositionNotes() override {}
};

// The second of four songs is being played, on a stage with two singers.
class SilentPlayTest : public testing::Test {
protected:
    explicit SilentPlayTest(const World::Files& files = {});

    void Wait(float seconds) { game.Step(static_cast<int>(seconds * 60) + 1); }
    void Open();  // the play, from its beginning

    Game game;
    game::LevelController& level;
    engine::Ref<SilentPlay> play;
    engine::Ref<SilentClock> clock;
    engine::Ref<game::MapData> stage;
};
