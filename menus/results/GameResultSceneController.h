#pragma once

#include <vector>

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
    // Offers for a replay; may be absent.
    Ref<Object> itemBoostUseAutoPopup, itemGhostTappingBoostUseAutoPopup, itemLuckyStarBoostUseAutoPopup;

    virtual void ShowGameResult();
    void ShowWeekClearScreen();
    void ShowGameOverScreen(Animator* animator);  // of a stage, or none

    // --- Buttons
    void OnBtnNextClick();
    void OnBtnClearWeekClick();
    void OnBtnHomeClick();
    void OnBtnReplayClick();
    void AllowActiveScene();  // of a boost's offer: the replay goes on

    // --- What leads on, for those who hold the way out
    virtual void NextLevel(Shared<WayOut> way);
    void ReplayLevel(Shared<WayOut> way);  // in the story, from the first song of the week

    void ShowBoostItemAutoUse(BoostType type);

protected:
    void OnCreate() override;
    void OnStart() override;
    bool CanStay() const override;  // where a week would begin anew

private:
    void ConfirmGameOver();
    void LeaveToSelection(Shared<WayOut> way);
    void OfferBoost(Shared<WayOut> way);
    std::vector<BoostType> BoostsToOffer() const;
    Object* OfferOf(BoostType type) const;
    Routine OpenReplay(Shared<WayOut> way);

    Shared<WayOut> replay_;  // while a boost is offered for it
};

}  // namespace game
