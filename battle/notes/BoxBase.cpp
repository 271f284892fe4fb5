#include "battle/notes/BoxBase.h"

#include <algorithm>
#include <cmath>

#include "battle/GameController.h"
#include "battle/events/EventHandler.h"
#include "battle/hud/PreGameOverController.h"
#include "battle/rules/NoteTiming.h"
#include "content/ActiveBoosts.h"
#include "content/LevelController.h"
#include "content/cosmetics/NoteThemes.h"
#include "engine/objects/Describe.h"
#include "engine/services/Haptics.h"
#include "ui/ImageAnimate.h"

namespace game {
namespace {

using Sprites = std::vector<Shared<Sprite>>;
using FlipBooks = std::vector<SpriteListData>;

// Parts can be missing: short notes have only a head.
void SetActive(const Ref<SpriteRenderer>& part, bool active) {
    if (part) part->object().SetActive(active);
}
void SetOrder(const Ref<SpriteRenderer>& part, int order) {
    if (part) part->sortingOrder = order;
}

// Shows the flip-book of a lane, or else its picture. A part without any for this lane stays as it is.
void ShowLane(const Ref<SpriteRenderer>& part, std::size_t lane, const Sprites& pictures, const FlipBooks& flipBooks) {
    if (!part) return;
    auto animate = flipBooks.empty() ? nullptr : part->object().Get<ImageAnimate>();
    const bool hasFlipBook = animate && lane < flipBooks.size();
    static const Sprites none;
    if (animate) animate->UpdateSpriteList(hasFlipBook ? flipBooks[lane].sprites : none);  // in place of the last
    if (!hasFlipBook && lane < pictures.size()) part->sprite = pictures[lane];
}

int Ceiling(float number) { return Truncate<int>(std::ceil(number)); }

}  // namespace

// --- Getting ready

void BoxBase::OnCreate() {
    for (std::size_t i = 0; i < baseOrders_.size(); ++i) {
        if (const SpriteRenderer* part = Parts()[i]) baseOrders_[i] = part->sortingOrder;
    }
}

void BoxBase::SetInfo(GameController& controller) {
    controller_ = controller;
    object().SetParent(controller.boxsContainer.Get(), false);
}

void BoxBase::initBox(int id, int newLane, int direction, bool isOfOpponent, bool isShown, const std::string& tag,
                      int newNoteId, float length, Vector3 position, float startTime, int key) {
    reset();
    ignoreTouch = false;
    boxID = id;
    lane = newLane;
    isOpponent = isOfOpponent;
    isShowNote = isShown;
    animIndex = direction;
    noteTag = tag;
    noteStartTime = startTime;
    noteId = newNoteId;
    midi = key;
    midiLengthNote = length;
    touchIndex = -1;
    object().SetLocalPosition(position);
    isNew_ = true;

    UpdateNoteSprite(isOpponent);
    const int offset = boxBaseData.offsetSortingOrder + (isOpponent ? 0 : 5);
    for (std::size_t i = 0; i < baseOrders_.size(); ++i) {
        SpriteRenderer* part = Parts()[i];
        if (!part) continue;
        part->color = {customColor.r, customColor.g, customColor.b, part->color.a};
        part->sortingOrder = baseOrders_[i] + offset;
        if (controller_->isTwoBopsterMode) {
            part->maskInteraction = isNoteDownToUp ? MaskInteraction::VisibleInside : MaskInteraction::VisibleOutside;
        }
    }
    onInit.Raise();
}

void BoxBase::reset() {
    isTouched = canTouchLong = isTouchEnded = isTriggerPerfect = isTriggerMissed = isLastBox = false;
    isJudged_ = isExitedBottom_ = false;
    boxState = BonusTextState::BAD;
    holdProgress = lastEffectProgress_ = noteStartTime = 0;
}

void BoxBase::OnFixedStep() { isNew_ = false; }

void BoxBase::setScaleBox(float length) {
    if (IsLongNote(length)) return SetScaleBoxForLongNote(length);
    sizeY = length;
    object().scale = {GameConstants::NOTE_SIZE, GameConstants::NOTE_SIZE, 1};
}

void BoxBase::SetScaleBoxForLongNote(float length) {
    sizeY = length;
    object().scale = {1, 1, 1};
    if (!lineObj) return;
    lineObj->layout->pivot = {0.5f, isNoteDownToUp ? 1 : 0};
    lineObj->SetActive(isShowNote);
    lineObj->SetLocalPosition({0, 0, 0});
    if (lineEnd) {
        Layout& end = *lineEnd->object().layout;
        end.anchorMin = end.anchorMax = {0.5f, isNoteDownToUp ? 0 : 1};
    }
    StretchBody(length);
}

// Its end keeps its own size.
void BoxBase::StretchBody(float length) {
    lineObj->scale = {lineObj->scale.x, length, 1};
    if (!lineEnd || length == 0) return;
    Vector3& end = lineEnd->object().scale;
    end = {end.x, (isNoteDownToUp ? 1 : -1) / length, 1};
}

// --- Looks

void BoxBase::UpdateNoteSprite(bool asOpponent) {
    static const NoteSpriteList none;
    const auto skin = object().Get<NoteSpriteList>();
    const NoteSpriteList& books = skin ? *skin : none;
    if (asOpponent && !controller_->IsOpNoteSameWithPlayer()) {
        ShowLane(icon, lane, iconSpriteListOpponent, books.iconSpriteListOpponent);
        ShowLane(line, lane, lineSpriteListOpponent, books.lineSpriteListOpponent);
        ShowLane(lineEnd, lane, lineEndSpriteListOpponent, books.lineEndSpriteListOpponent);
    } else {
        ShowLane(icon, lane, iconSpriteList, books.iconSpriteList);
        ShowLane(line, lane, lineSpriteList, books.lineSpriteList);
        ShowLane(lineEnd, lane, lineEndSpriteList, books.lineEndSpriteList);
    }
    for (const auto& part : {icon, line, lineEnd}) SetActive(part, isShowNote);
}

void BoxBase::SetSprite(const std::map<std::string, Shared<Sprite>>& sheet, bool isLong) {
    const auto find = [&](const std::string& name) {
        const auto found = sheet.find(name);
        return found == sheet.end() ? nullptr : found->second;
    };
    Sprites heads, lines, ends;
    for (const std::string colour : {"purple", "blue", "green", "red"}) {
        heads.push_back(find(colour + "0000"));
        lines.push_back(find(colour + " hold piece0000"));
        ends.push_back(
            find(colour == "purple" ? "pruple end hold0000" : colour + " hold end0000"));  // as sheets have it
    }
    icon->sprite = heads[0];
    iconSpriteList = std::move(heads);
    if (!isLong) return;
    line->sprite = lines[0];
    lineSpriteList = std::move(lines);
    lineEnd->sprite = ends[0];
    lineEndSpriteList = std::move(ends);
}

// --- On its way

void BoxBase::OnFrame() {
    if (!controller_ || !controller_->isPlaying() || isBoxTouchFail) return;
    GameController& play = *controller_;
    const bool isOnLine = isMustTouch && play.isTriggerPerfect(*this);
    if (!play.isTwoBopsterMode) PlayByItself(isOnLine);
    if (isTouched && !isTouchEnded && ActsOnTapArea() && IsLongNote() && IsHoldComplete()) touchEnd();

    if (!isTriggerMissed && IsBoxPassTouchArea()) {
        isTriggerMissed = true;
        play.isTwoBopsterMode ? HandleMissNote() : Miss();
    }
    // Fast notes leave the screen while they can still be hit.
    if (isTriggerMissed && !isExitedBottom_ && isTriggerExitBottom1()) {
        isExitedBottom_ = true;
        endMoving();
    }
}

void BoxBase::PlayByItself(bool isOnLine) {
    if (!isMustTouch || (!isOpponent && !LevelController::ins->isBotPlay)) return;
    if (isOnLine) touchedBox();
    if (isTouched && !isTouchEnded && IsLongNote()) longTouchedBox(DistancePastLine());
}

void BoxBase::OnTriggerPerfect() {
    isTriggerPerfect = true;
    onPerfectLine.Raise();
}

void BoxBase::Miss() {
    if (isTouched || isOpponent || !IsMustTouch() || IsTakenOver(NoteEventKind::MISS_NOTE)) return;
    controller_->MissNote(lane, controller_->health.CostOfMissed(*this), boxBaseData.note_tag);
    if (PreGameOverController::Instance) PreGameOverController::Instance->missNoteTarget = this;
    onMiss.Raise();
}

void BoxBase::HandleMissNote() {
    if (!isTouched && isMustTouch && controller_->isPlaying()) controller_->HandleMissNote(*this);
}

void BoxBase::endMoving() {
    object().SetActive(false);
    if (pool) pool->backToCache(object());
    controller_->countBoxPass(!isOpponent);
    if (lineObj) lineObj->SetActive(false);
}

// --- Where it is

float BoxBase::DistanceTo(const Object& line) const {
    const float above = object().WorldPosition().y - line.WorldPosition().y;
    return (isNoteDownToUp ? -above : above) + controller_->touches.Delay() * controller_->boxSpeed;
}

float BoxBase::DistanceToLine() const { return DistanceTo(*controller_->GetPerfectArea(isNoteDownToUp)); }
bool BoxBase::IsBoxPassTouchArea() const {
    return NoteTiming::IsMissed(DistanceToLine(), sizeY, controller_->GetJudgeUnit());
}
bool BoxBase::IsBoxTouchLine() const { return std::abs(DistanceToLine()) <= GameConstants::NOTE_TOUCH_RANGE; }
bool BoxBase::IsBoxOverLine(float distance) const { return DistanceToLine() <= -distance; }
bool BoxBase::isTriggerEnterTop() const { return DistanceTo(*controller_->topTransform) <= 0; }
bool BoxBase::isTriggerEnterBottom1() const { return DistanceTo(controller_->GetBottom(isNoteDownToUp)) <= 0; }
bool BoxBase::isTriggerExitBottom1() const { return DistanceTo(controller_->GetBottom(isNoteDownToUp)) + sizeY <= 0; }

// --- Hit and held

bool BoxBase::touchedBox() {
    if (isTouched || isNew_) return false;
    GameController& play = *controller_;
    play.TruePressButton(isOpponent);
    if (!IsTakenOver(NoteEventKind::TOUCHED_NOTE)) {
        play.HandleTouchSuccessNote(*this);
    } else if (auto& replay = PreGameOverController::Instance) {
        replay->gameOverReason = GameOverReason::HURT_NOTE;
        replay->touchNoteTarget = this;
    }
    SetActive(icon, false);
    isTouched = true;
    if (!play.isTwoBopsterMode && !isOpponent && !isJudged_) Judge();

    if (IsLongNote()) {
        canTouchLong = true;
        SetOrder(line, linePressSortingOrder);
        SetOrder(lineEnd, lineEndPressSortingOrder);
        LetSing(&Character::SingLongStart);
        if (ActsOnTapArea()) play.StartLoopTouchAnim(lane, isNoteDownToUp);
        if (IsHoldComplete()) touchEnd();
    } else {
        LetSing(&Character::Sing);
        if (ActsOnTapArea()) play.PlayTouchAnim(lane, isNoteDownToUp);
        touchEnd();
    }
    play.OnTouchedBox(*this);
    onTap.Raise();
    return true;
}

void BoxBase::Judge() {
    isJudged_ = true;
    boxState = controller_->PlayBoxTouchedEffectText(*this);
    if (boxState == BonusTextState::PERFECT) AddTouchEffect();
    controller_->OnUpdateAccuracy();
}

void BoxBase::longTouchedBox(float distance) {
    if (isTouchEnded || !IsLongNote()) return;
    holdProgress = std::max(holdProgress, std::min(distance, sizeY));
    if (ActsOnTapArea() && boxState == BonusTextState::PERFECT && distance > lastEffectProgress_ + SIZE_Y_SHOW_EFFECT) {
        lastEffectProgress_ = distance;
        AddTouchEffect();
        Haptics::Play(Haptic::MediumImpact);
    }
    if (lineObj) {
        const Vector3 place = lineObj->WorldPosition();
        lineObj->SetWorldPosition({place.x, LineY(), place.z});
        StretchBody(std::abs(sizeY - distance));
    }
    if (IsHoldComplete()) touchEnd();
}

void BoxBase::touchEnd() {
    if (!isTouched || isTouchEnded) return;
    isTouchEnded = true;
    if (!isOpponent) controller_->AddScore(calculateScore());
    if (!IsLongNote()) return;
    controller_->HandleHoldEnd(*this);
    if (ActsOnTapArea()) controller_->StopLoopTouchAnime(lane, isNoteDownToUp);
    LetSing(&Character::SingLongEnd);
    if (!isOpponent) controller_->health.HealByHeld(*this);
    if (lineObj) lineObj->SetActive(false);
}

void BoxBase::LetSing(void (Character::*movement)(int)) const {
    for (const auto& singer : controller_->mapData->GetPlayers(boxBaseData)) {
        if (singer) (*singer.*movement)(animIndex);
    }
}

bool BoxBase::IsTakenOver(NoteEventKind kind) const {
    auto& events = ZRB::EventHandler::ins;
    return events && events->HandleEvent(kind, NoteInfo{animIndex, noteTag, !isOpponent});
}

void BoxBase::AddTouchEffect() const {
    const Vector3 place = object().WorldPosition();
    controller_->hitEffects.addTouchEffect(*this, {place.x, LineY(), place.z}, animIndex, touchEffPrefab);
}

// --- Numbers

bool BoxBase::IsLongNote(float length) { return length >= GameController::DEFAULT_BOX_SIZE_OF_NOTE_SINGLE; }

int BoxBase::TotalTouchedNotes() const { return IsLongNote() ? Ceiling(holdProgress / GameConstants::NOTE_SIZE) : 1; }

int BoxBase::calculateScore() const {
    const int bonus =
        controller_->GetScoreTouchedBonus(boxState) + static_cast<int>(LevelController::ins->gameDifficultMode);
    if (IsLongNote()) return Truncate<int>(static_cast<double>(TotalTouchedNotes()) + bonus);
    return Truncate<int>(ActiveBoosts::GetSpeedMultiplier() * static_cast<float>(bonus + 1));
}

int BoxBase::calculateLength(float length) const {
    const int steps = Ceiling(length / GameConstants::NOTE_SIZE * 0.5f);
    return std::max(std::min(steps, GameConstants::MAX_LONG_NOTE_SEGMENTS), 1);
}

float BoxBase::getTopAnchor() const { return object().WorldPosition().y + sizeY; }
float BoxBase::getTopAnchorLocal() const { return object().LocalPosition().y + sizeY + 0.1f; }

bool BoxBase::ActsOnTapArea() const { return !isOpponent || controller_->isTwoBopsterMode; }
float BoxBase::LineY() const { return controller_->GetPerfectArea(isNoteDownToUp)->WorldPosition().y; }

float BoxBase::DistancePastLine() const {
    const float above = object().WorldPosition().y - LineY();
    return isNoteDownToUp ? above : -above;
}

DESCRIBE(BoxBase,
         BASE(PoolItemComponent)
             FIELDS(iconSpriteList, iconSpriteListOpponent, lineSpriteList, lineSpriteListOpponent, lineEndSpriteList,
                    lineEndSpriteListOpponent, icon, line, lineEnd, lineObj, touchEffPrefab, customColor,
                    linePressSortingOrder, lineEndPressSortingOrder, isMustTouch, isMustTouchExactly, isBoxTouchFail,
                    priorityCheckTouch, onInit, onPerfectLine, onMiss, onTap))

}  // namespace game
