#pragma once

#include <string>
#include <vector>

#include "core/Game.h"
#include "engine/animation/Animator.h"
#include "engine/interface/Text.h"

namespace game {

// What stands around the play: the bars and texts, the count-in, the pause screen, and the panels at its end.
class GameUI : public Component {
public:
    // --- While the song plays
    std::vector<Ref<Object>> listStartGame;  // hidden while the stage shows something, and behind the panels
    Ref<Object> header;                      // behind the bars: notes come out from under it
    Ref<Text> textInfo;
    // What it says outside of the story, with the score, misses, accuracy, singer, song, speed, and the break between
    // two lines.
    std::string infoLine = "{3} | {4} | Speed:x{5:0.#}{6}Score:{0} | Misses:{1} | Accuracy:{2}%";
    Ref<Object> buttonPause;

    void ApplySetting();  // the player's choice of what is shown
    virtual void UpdateScoreInfo();

    void OnPauseButtonClick(Object* pauseScreen);
    void OnPauseScreenPlayButtonClick(Object* pauseScreen);
    void OnPauseScreenExitButtonClick();

    // --- Before and after it
    Ref<Object> gStartGameCountDown;
    std::vector<Ref<Object>> listCountDown;  // 0 is "go"
    Ref<Object> gButtonSkip;
    Ref<Object> gButtonSkipTutorial;  // in place of the time bar

    void StartAnimation();  // the stage shows something
    void EndAnimation();
    void HideSkipButton();
    void ShowSkipTutorial(bool shown);
    void OnButtonSkipClick();
    void OnButtonSkipTutorialClick();
    void StartGameCount(float wait = 0);  // and then 3, 2, 1, go: half a second each

    // --- At its end
    Ref<Object> gGameOver;                         // with a GameOverController
    Ref<Object> gReplayScreen, gReplayAutoScreen;  // two ways to offer a revival
    Ref<Object> gGameResult, gWeekClear;

    void ShowGameOverScreen(Animator* animator);  // of the stage, if it has its own
    void OnBtnHomeClick();
    void OnBtnReplayClick();
    void ShowReplayScreen();
    void ShowAdsRewardToRevival();
    void OnRewardedRevival();
    void OnRevivalRefused();
    void ShowResultScreen();
    void ShowWeekClearScreen();

protected:
    void OnCreate() override;
    void OnPause(bool paused) override;

private:
    // The text of UpdateScoreInfo in the player's language, and what it was looked up for.
    struct InfoFormat {
        int language = -1;
        const std::string* english = nullptr;
        std::string text;
    };

    void ApplyHudVisibility();
    const std::string& InfoText();
    Routine CountDown(float wait);
    void ShowCountDownStep(int step);
    void HideRevivalOffers();
    void ConfirmGameOver();

    InfoFormat infoFormat_;
    Routine countDown_;
};

}  // namespace game
