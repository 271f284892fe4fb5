/*
 * Runs the panel of a lost play in one of two ways. With an animation of the stage, the panel's
 * own objects are hidden, and the button sends "Confirm" and closes a second later. Otherwise the
 * face glides in, the button grows after it, and a click closes at once. Both ways end in Close,
 * which leads on to the revival popup.
 */
#include "battle/hud/GameOverController.h"

#include "battle/GameController.h"
#include "core/routines/DelayedAction.h"
#include "engine/interface/Image.h"
#include "engine/objects/Describe.h"
#include "engine/tween/Moves.h"
#include "meta/StoryScore.h"

namespace game {
namespace {

// There is none when the panel is part of another scene.
MapData* Stage() { return GameController::THIS ? GameController::THIS->mapData.Get() : nullptr; }

Animator* OwnAnimation() { return Stage() ? Stage()->animCustomGameOver.Get() : nullptr; }

}  // namespace

void GameOverController::OnEnable() {
    if (OwnAnimation()) {
        for (const auto& each : listGameOverObject) each->SetActive(false);
    } else if (charSprite) {
        GlideIn();
    }
    if (Stage()) Stage()->DisableAllInGameTextAnimation();
}

void GameOverController::GlideIn() {
    if (Image* face = charSprite->Get<Image>(); face && Stage() && Stage()->myPlayer) {
        const Character& player = *Stage()->myPlayer;
        // A character without an icon for its death keeps the usual one.
        face->sprite = player.iconDie ? player.iconDie : player.icon;
    }
    charSprite->SetWorldPosition(charPosStart);
    // At scale 0 the button cannot be seen until the glide is over and ScaleTo brings it up to
    // 0.6.
    btnNext->scale = Vector3(0);
    MoveTo(charSprite, {0, 0, 0}, 1).Then(*this, [this] { ScaleTo(btnNext, 0.6f, 0.5f); });
}

void GameOverController::OnClickNextBtn() {
    if (!OwnAnimation()) return Close();
    if (animator) animator->SetTrigger("Confirm");
    StartRoutine(DelayedAction::Run(1, [this] { Close(); }));
}

void GameOverController::Close() {
    // Looked up before the calls below and tested again after them, because the popup check runs
    // in between.
    const Ref ownAnimation = OwnAnimation();
    object().SetActive(false);
    if (GameController::THIS) GameController::THIS->CheckAndShowRevivalPopup();
    if (ownAnimation) ownAnimation->object().SetActive(false);
}

// The first loss in a story song counts for its leaderboard as a result does.
void GameOverController::OnStart() { PostStoryScore(); }

DESCRIBE(GameOverController, BASE(Component) FIELDS(listGameOverObject, animator, charSprite, btnNext, charPosStart)
                                 HANDLERS(OnClickNextBtn))

}  // namespace game
