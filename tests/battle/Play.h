#pragma once

#include "battle/GameController.h"
#include "tests/Game.h"

// Notes down what it is to sing.
class Singer : public game::Character {
public:
    std::vector<std::string> sung;

    void Sing(int direction) override { sung.push_back("sing " + std::to_string(direction)); }
    void SingLongStart(int direction) override { sung.push_back("hold " + std::to_string(direction)); }
    void SingLongEnd(int direction) override { sung.push_back("end " + std::to_string(direction)); }

protected:
    void OnCreate() override {}
};

// A running play that notes down what it is to do. With a stage, notes travel down to a line at a height of 0, and are
// gone below -5.
class Play : public game::GameController {
public:
    std::vector<std::string> seen;                                   // "touch 2", "miss 1 for 3" or "pause"
    game::BonusTextState judgement = game::BonusTextState::PERFECT;  // of every hit
    engine::Ref<Singer> player, opponent;
    using GameController::preventTouchDownObjects, GameController::preventTouchUpObjects;

    static Play& OnStage();

    float GetAccuracy() const override { return 95; }
    void PauseGame() override { seen.push_back("pause"); }
    void ResumeGame() override { seen.push_back("resume"); }
    void Revival(bool half) override { seen.push_back(half ? "revived by half" : "revived"); }
    void gameOver() override { seen.push_back("lost"); }

    game::BonusTextState PlayBoxTouchedEffectText(game::BoxBase&) override { return judgement; }
    void updateScore(int value) override { score = value; }
    void TruePressButton(bool) override {}
    void HandleTouchSuccessNote(game::BoxBase&) override {}
    void OnTouchedBox(game::BoxBase&) override {}
    void MissNote(int lane, int damage, const std::string& tag) override;
    void PlayTouchAnim(int lane, bool) override { See("touch", lane); }
    void StartLoopTouchAnim(int lane, bool) override { See("hold", lane); }
    void StopLoopTouchAnime(int lane, bool) override { See("release", lane); }

    void UpdateTapAreaPosition(float) override {}
    void OnBoxTriggerPrefectLine(game::BoxBase& note) override;

protected:
    void OnStart() override {}
    void OnFrame() override {}
    void OnLateFrame() override {}

private:
    void See(const std::string& what, int lane) { seen.push_back(what + " " + std::to_string(lane)); }
};
