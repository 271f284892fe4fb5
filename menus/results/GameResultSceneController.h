#pragma once

#include "common/SceneController.h"
#include "content/ActiveBoosts.h"
#include "engine/animation/Animator.h"

namespace game {

// The scene that follows a play. Its panels tell what happened (ZrbGameResult, ZrbWeekClear); this leads on: to the
// next song, into the same one again, or back to where the player chose it.
class GameResultSceneController : public SceneController {
public:
    static inline Ref<GameResultSceneController> ins;  // while the scene is open

    // --- Panels of the scene
    Ref<Object> gGameResult;
    Ref<Object> gWeekClear;
    Ref<Object> gWeekClearXmas;  // in its place, for those who can still get a character; may be absent
    Ref<Object> gGameOver;       // with a GameOverController; may be absent
    Ref<Object> itemBoostUseAutoPopup, itemGhostTappingBoostUseAutoPopup, itemLuckyStarBoostUseAutoPopup;

    virtual void ShowGameResult();
    void ShowResultScreen();
    void ShowWeekClearScreen();
    void ShowGameOverScreen(Animator* animator);  // of a stage, or none

    // --- Only one press leads out of the scene, however fast the player is. The handler of a button calls this before
    // it pays, unlocks or goes on, and does nothing when the answer is false.
    bool TakeWayOut() { return !IsLeaving() && !std::exchange(isWayOutTaken_, true); }
    void GiveBackWayOut() { isWayOutTaken_ = false; }  // nothing came of it: the player can press again

    // --- Buttons
    void OnBtnNextClick();
    void OnBtnClearWeekClick();
    void OnBtnHomeClick();
    void OnBtnReplayClick();

    // --- The ways out, for those who have taken one
    virtual void NextLevel();
    void ReplayLevel();                 // in the story, from the first song of the week
    virtual void StartLoadNextLevel();  // ahead, until AllowActiveScene
    void AllowActiveScene();
    bool isReplayPress = false;  // the player chose to play again

    // The advert before a replay is over. Who has lost is offered a boost; its popup leads on.
    void NextLevelCorFinish();
    void ShowBoostItemAutoUse(BoostType type);

protected:
    void OnCreate() override;
    void OnStart() override;
    bool IsLeaving() const override { return isWayOutTaken_ || SceneController::IsLeaving(); }

    Shared<SceneLoad> nextSceneLoad;  // of a replay; the other ways out use that of the base

private:
    void ConfirmGameOver();
    Routine LeaveToSelection();
    Routine Replay();
    Routine QuickReplay();
    Routine OpenNextScene();

    bool isWayOutTaken_ = false;
};

}  // namespace game
