/*
 * Carries a lucky item through its life: Init arms it, OnActivate starts its time of help, and
 * OnFrame notices when that has run out and calls OnFinishActivating. End is the other way out,
 * for an item that was not taken. The flags isStarted and isActivated are separate, and OnActivate
 * here does not clear the first; LuckyStarItem and LuckyStarBoostItem do so themselves.
 */
#include "battle/items/LuckyItem.h"

#include <cmath>

#include "battle/GameController.h"
#include "content/LevelController.h"
#include "content/ModeTraits.h"
#include "engine/base/Format.h"
#include "engine/objects/Describe.h"
#include "engine/time/Time.h"
#include "engine/tween/Moves.h"
#include "engine/tween/Tweens.h"

namespace game {

void LuckyItem::Init(const LuckyItemInfo& kind) {
    info = kind;
    isStarted = true;
    // Items are used again, so what the last use left behind is reset here.
    isActivated = isAtHealthBar_ = false;
    if (txtScoreBoost) txtScoreBoost->object().SetActive(false);
    object().SetActive(true);
}

bool LuckyItem::IsTouched(Vector3 point) const {
    const Vector3 place = object().WorldPosition();
    return std::abs(point.x - place.x) <= offsetTouchX && std::abs(point.y - place.y) <= offsetTouchY;
}

void LuckyItem::OnActivate() {
    if (isActivated) return;
    isActivated = true;
    activateTime = Time::RealNow();
    if (!txtScoreBoost) return;
    // The rate is what comes on top: 1 gives "x2".
    txtScoreBoost->text = Format("x{0}", 1 + info.scoreBoostRate);
    txtScoreBoost->object().SetActive(true);
}

bool LuckyItem::IsActivating() const { return isActivated && Time::RealNow() < activateTime + info.timeActivating; }

void LuckyItem::OnFrame() {
    // isActivated outlasts the time of help until this runs, which is how the end is noticed
    // exactly once.
    if (!isActivated || IsActivating()) return;
    isActivated = false;
    OnFinishActivating();
}

void LuckyItem::OnFinishActivating() {
    // Pulse repeats for ever and would otherwise go on after the item is hidden.
    Tweens::Kill(object());
    object().SetActive(false);
}

void LuckyItem::End() {
    isStarted = false;
    object().SetActive(false);
}

// The camera may zoom, and the screen change its shape.
void LuckyItem::OnLateFrame() {
    if (isAtHealthBar_) object().SetWorldPosition(HealthBarEnd());
}

Vector3 LuckyItem::HealthBarEnd() const {
    const GameController& play = *GameController::THIS;
    const Object& bar = play.healthBar->object();
    const Rect rect = bar.LocalRect();
    // The right end of the bar. The result is used as a point on the screen, which the camera then
    // turns into a place in the world.
    const Vector2 end(bar.ToWorld() * Vector4(rect.x + rect.width, 0, 0, 1));
    const bool isWide = TraitsOf(LevelController::ins->gameMode).isLandscape;
    const float below = play.isNoteDownToUp ? 2.2f : 0.8f;  // the header, and the targets where these are at the top
    constexpr float behindEverything = 110;                 // of the same sorting order
    return play.mainCamera->ScreenToWorld(end, behindEverything) + Vector3(isWide ? 1.5f : 0.5f, -below, 0);
}

void LuckyItem::Pulse() {
    // Ends each round at 0.5, the scale that the items have when it begins.
    Sequence().Append(ScaleTo(object(), 0.7f, 0.2f)).Append(ScaleTo(object(), 0.5f, 0.2f)).Repeat();
}

DESCRIBE_ENUM(LuckyItemType, MEMBERS(LuckyStar, LuckyStarItemBoost))
DESCRIBE(LuckyItemInfo, FIELDS(type, numberItemMax, probabilityActive, timeActivating, itemPrefab, scoreBoostRate,
                               isNotLoseHpWhenTouchWrong, isNotLoseHPWhenMissNote))
DESCRIBE(LuckyItem, BASE(Component) FIELDS(offsetTouchX, offsetTouchY, txtScoreBoost) HANDLERS(OnActivate))

}  // namespace game
