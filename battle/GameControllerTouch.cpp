#include <algorithm>
#include <cmath>

#include "battle/GameController.h"
#include "battle/effects/TouchEffect.h"
#include "battle/hud/GameUI.h"
#include "battle/hud/PreGameOverController.h"
#include "battle/hud/TapAreaController.h"
#include "battle/items/LuckyItemManager.h"
#include "battle/notes/OnTapSprite.h"
#include "battle/rules/NoteTiming.h"
#include "content/ActiveBoosts.h"
#include "content/LevelController.h"
#include "core/GameConstants.h"
#include "core/settings/SettingController.h"
#include "engine/input/Input.h"
#include "engine/physics/Collider.h"
#include "engine/services/Haptics.h"
#include "engine/tween/Moves.h"
#include "engine/tween/Tweens.h"
#include "ui/ImageAnimate.h"

namespace game {
namespace {

bool IsInsideAny(Vector3 point, const std::vector<Ref<Object>>& objects) {
    return std::ranges::any_of(objects, [&](const Ref<Object>& object) {
        const auto* collider = object && object->IsActiveInHierarchy() ? object->Get<Collider>() : nullptr;
        return collider && collider->Contains(point);
    });
}

void AddOnce(std::vector<Ref<Object>>& objects, Object* object) {
    if (std::ranges::find(objects, Ref(object)) == objects.end()) objects.emplace_back(object);
}

bool CanBeTouched(const BoxBase& note, bool includeTouched) {
    return note.ActsOnTapArea() && (!note.isTouched || (includeTouched && note.IsLongNote()));
}

constexpr float dip = 0.18f, dipTime = 0.1f;  // of targets without a controller, with the notes

// `ofController` for rows that have one, `ofImage` for the others.
template <class OfImage>
void AnimateLane(const GameController& play, int lane, bool isSecondRow,
                 void (TapAreaController::*ofController)(int, bool), OfImage ofImage) {
    const auto animate = [&](const Ref<TapAreaController>& row, const std::vector<Ref<ImageAnimate>>& images,
                             bool isSecond) {
        if (!play.ShowsTouches(isSecond, isSecondRow)) return;
        const bool isUpwards = isSecond && isSecondRow;
        if (row) {
            (row.Get()->*ofController)(lane, isUpwards);
        } else if (lane >= 0 && lane < std::ssize(images)) {
            ImageAnimate& image = *images[static_cast<std::size_t>(lane)];
            Tweens::Kill(image.object());
            ofImage(image, isUpwards ? dip : -dip);
        }
    };
    animate(play.tapAreaController, play.GetListTouchEffect(), false);
    animate(play.tapAreaController2, play.listNoteTargetEffect, true);
}

}  // namespace

void GameController::HandleTouch() {
    if (LevelController::ins->isBotPlay) return;
    LetKeysPlay();

    touchedNow.clear();
    bool isFingerDown = false;
    for (const Touch& touch : Input::Touches()) {
        if (HasEnded()) break;  // the finger before has lost the play
        const Vector3 point = mainCamera->ScreenToWorld(touch.position);
        // What counts is where the notes were at that moment, not when a slow frame has got to know of it.
        touchDelay = isPlaying() ? touch.age * gameSpeed : 0;
        switch (touch.phase) {
            case TouchPhase::Began:
                BeginTouch(touch, point);
                break;
            case TouchPhase::Moved:
            case TouchPhase::Stationary:
                HoldTouch(touch, point);
                break;
            case TouchPhase::Ended:
            case TouchPhase::Canceled:
                EndTouch(touch, point);
                break;
        }
        isFingerDown |= !touch.IsLifted();
    }
    touchDelay = 0;
    // A finger that was lifted while the play stood still has let go of nothing: such a note goes on to its end.
    if (!Input::Touches().empty()) {
        for (const Ref<BoxBase>& note : touchingBoxes) {
            if (note && std::ranges::find(touchedNow, note) == touchedNow.end()) note->touchEnd();
        }
    }
    std::swap(touchingBoxes, touchedNow);
    if (isFingerDown) return;
    preventTouchDownObjects.clear();
    preventTouchUpObjects.clear();
}

void GameController::LetKeysPlay() {
    std::array<Vector2, 8> points;
    std::size_t count = 0;
    const auto add = [&](const std::vector<Ref<Object>>& lanes, const Object& row) {
        for (const Ref<Object>& lane : lanes) {
            points.at(count++) = mainCamera->WorldToScreen({lane->WorldPosition().x, row.WorldPosition().y, 0});
        }
    };
    add(GetDefaultBoxPos(isNoteDownToUp, 0), *tTapArea);
    if (isTwoBopsterMode) add(GetDefaultBoxPos(true, 0), *tTapArea2);
    Input::PlayLanes({points.data(), count});
}

void GameController::BeginTouch(const Touch& touch, Vector3 point) {
    if (IsInsideAny(point, preventTouchDownObjects) || OnTapSprite::WillTake(touch)) return;
    if (const auto notes = FindTouchCandidates(point, false, false); !notes.empty()) {
        BoxBase& note = *notes.front();
        matchRecorder->AddPressedLane(note.lane);
        touchedNow.emplace_back(note);
        TouchNoteOnLine(note, touch.index, point, point);
    }
    HandleEmptyTap(point, touchedNow);
}

void GameController::HoldTouch(const Touch& touch, Vector3 point) {
    if (IsInsideAny(point, preventTouchDownObjects)) return;
    for (BoxBase* note : FindTouchCandidates(point, true, true)) {
        touchedNow.emplace_back(note);
        HoldBox(*note, touch.index, point);
    }
}

void GameController::EndTouch(const Touch& touch, Vector3 point) {
    if (IsInsideAny(point, preventTouchUpObjects)) return;
    for (BoxBase* note : FindTouchCandidates(point, true, true)) HoldBox(*note, touch.index, point);  // until now
    for (BoxBase* note : FindTouchCandidates(point, false, true)) ReleaseBox(*note, touch.index);
}

void GameController::TouchNoteOnLine(BoxBase& note, int, Vector3, Vector2 position) {
    if (!IsPressLine(position.x, position.y)) return;
    lastTouchedBox = note;
    if (note.ActsOnTapArea()) note.touchedBox();
}

void GameController::HoldBox(BoxBase& note, int, Vector2) {
    if (note.canTouchLong) note.longTouchedBox(-DistanceToLine(note));
}

void GameController::ReleaseBox(BoxBase& note, int) {
    note.touchEnd();
    lastTouchedBox = nullptr;
    std::erase(touchingBoxes, Ref(note));
}

// --- Which note a finger means

std::span<BoxBase* const> GameController::FindTouchCandidates(Vector2 point, bool longOnly, bool includeTouched) {
    touchCandidates.clear();
    const auto collect = [&](auto isMeant) {
        ForEachNote([&](BoxBase& note) {
            if ((note.IsLongNote() || !longOnly) && isMeant(note)) touchCandidates.push_back(&note);
        });
    };
    collect([&](const BoxBase& note) {
        // A finger keeps what it has hit, also a little beside it.
        const bool isHeld = longOnly && note.canTouchLong && !note.isTouchEnded;
        return isHeld ? IsPointNearBox(point, note, true) : IsPointOnBox(point, note, includeTouched);
    });
    if (touchCandidates.empty() && !includeTouched) {
        collect([&](const BoxBase& note) { return !note.isMustTouchExactly && IsPointNearBox(point, note, false); });
    }
    std::ranges::sort(touchCandidates, {}, [this](const BoxBase* note) {
        return std::pair(note->priorityCheckTouch, DistanceToLine(*note));
    });
    return touchCandidates;
}

bool GameController::IsPointOnBox(Vector2 point, const BoxBase& note, bool includeTouched) const {
    return CanBeTouched(note, includeTouched) && std::abs(point.x - note.object().position.x) <= BoxBase::SIZE_X &&
           NoteTiming::IsOnLine(DistanceToLine(note), note.sizeY);
}

bool GameController::IsPointNearBox(Vector2 point, const BoxBase& note, bool includeTouched) const {
    return CanBeTouched(note, includeTouched) &&
           std::abs(point.x - note.object().position.x) <= BoxBase::SIZE_X + BoxBase::EXTRA_X &&
           (note.isTouched || NoteTiming::IsNearLine(DistanceToLine(note), note.sizeY, GetJudgeUnit()));
}

int GameController::GetLanePress(float x, int) const {
    const auto nearest = std::ranges::min_element(
        defaulBoxPos, {}, [x](const Ref<Object>& lane) { return std::abs(lane->WorldPosition().x - x); });
    return nearest == defaulBoxPos.end() ? -1 : static_cast<int>(nearest - defaulBoxPos.begin());
}

// --- Taps beside the notes

void GameController::HandleEmptyTap(Vector2 point, std::span<const Ref<BoxBase>> touched) {
    if (!IsPressLine(point.x, point.y)) return;
    const int lane = GetLanePress(point.x);
    const float line = GetPerfectArea(isNoteDownToUp)->WorldPosition().y;
    if (LuckyItemManager::ins && LuckyItemManager::ins->HandleTouch({point.x, line, 0}, isNoteDownToUp)) {
        return PlayTouchAnim(lane, isNoteDownToUp);
    }
    if (!touched.empty() || lane < 0) return;
    if (!HasPlayerNoteOnScreen()) return PlayTouchAnimMiss(lane, isNoteDownToUp);
    matchRecorder->AddPressedLane(lane);
    if (!HasMissedNoteBelowLine()) MissPressButton(lane, isNoteDownToUp);
}

bool GameController::HasPlayerNoteOnScreen() const {
    const float bottom = bottom1Transform->WorldPosition().y, top = topTransform->WorldPosition().y;
    bool found = false;
    ForEachNote([&](const BoxBase& note) {
        const float y = note.object().WorldPosition().y;
        found |= !note.isOpponent && y >= std::min(bottom, top) && y <= std::max(bottom, top);
    });
    return found;
}

// It costs health by itself.
bool GameController::HasMissedNoteBelowLine() const {
    bool found = false;
    ForEachNote([&](const BoxBase& note) { found |= !note.isOpponent && !note.isTouched && IsBoxPassTouchArea(note); });
    return found;
}

void GameController::MissPressButton(int lane, bool isSecondRow) {
    PlayTouchAnimMiss(lane, isSecondRow);
    const bool isFree = LuckyItemManager::ins && LuckyItemManager::ins->IsNotLoseHpWhenTouchWrong();
    if (ActiveBoosts::isGhostTapBoost || isFree) return;
    ApplyMiss(lane, static_cast<int>(damageReceivedWhenPressWrongNote), lastHitBox ? lastHitBox->object().tag : "");
    if (!PreGameOverController::Instance) return;
    PreGameOverController::Instance->wrongTouchedLane = lane;
    PreGameOverController::Instance->gameOverReason = GameOverReason::WRONG_NOTE;
}

void GameController::MissNote(int lane, int damage, const std::string& tag) {
    if (PreGameOverController::Instance) PreGameOverController::Instance->gameOverReason = GameOverReason::MISS_NOTE;
    ApplyMiss(lane, damage, tag);
}

void GameController::ApplyMiss(int lane, int damage, const std::string& tag) {
    DecreaseHP(static_cast<float>(damage), 0);
    for (const Ref<Character>& singer : mapData->GetMyPlayer(tag)) {
        if (singer) singer->MissNote(lane);
    }
    musicController->musicPlayer->SetVolume(true, 0);
    matchRecorder->missCount = ++missCount;
    combo = 0;
    gameUI->UpdateScoreInfo();
    onMissOrWrongTapBox.Raise(nullptr);
    OnUpdateAccuracy();
}

// --- What notes report

void GameController::TruePressButton(bool isOpponent) {
    timeSinceLastHit = 0;
    if (!isOpponent) Haptics::Play(Haptic::MediumImpact);
    const Ref<Character>& singer = isOpponent ? mapData->opPlayer : mapData->myPlayer;
    const bool hasOwnVoice = mapData->HasVoicePlayer() && singer && singer->IsVoiceEnabled();
    if (!hasOwnVoice) musicController->musicPlayer->SetVolume(true, 1);
}

void GameController::HandleTouchSuccessNote(BoxBase& note) {
    if (!note.isOpponent) {
        lastHitBox = note;
        healthBar->Increase(1);
    } else if (mapData->enemyDamage > 0) {
        if (auto& replay = PreGameOverController::Instance) replay->gameOverReason = GameOverReason::OP_DAMAGE;
        DecreaseHP(mapData->enemyDamage * bfDamageReceivedRatio, mapData->minHPRemainWhenEnemyDamage);
    }
}

void GameController::OnTouchedBox(BoxBase& note) { onTouchBox.Raise(note); }

void GameController::OnBoxTriggerPrefectLine(BoxBase& note) {
    if (note.isTriggerPerfect) return;
    const bool hasLeftOut = !note.isTouched && note.previousBox && !note.previousBox->isTouched;
    if (hasLeftOut) musicController->musicPlayer->SetVolume(true, 0);
    CheckFocusCharacterChange(note);
    note.OnTriggerPerfect();
    musicController->ChangeBPM(note.boxBaseData.bpm);
}

// --- Where notes are

float GameController::DistanceTo(const Object& line, const BoxBase& note) const {
    const float above = note.object().WorldPosition().y - line.WorldPosition().y;
    return (note.isNoteDownToUp ? -above : above) + touchDelay * boxSpeed;
}

float GameController::DistanceToLine(const BoxBase& note) const {
    return DistanceTo(*GetPerfectArea(note.isNoteDownToUp), note);
}

bool GameController::isTriggerPerfect(BoxBase& note) {
    if (DistanceToLine(note) > 0) return false;
    OnBoxTriggerPrefectLine(note);
    return true;
}

bool GameController::IsBoxPassTouchArea(const BoxBase& note) const {
    return NoteTiming::IsMissed(DistanceToLine(note), note.sizeY, GetJudgeUnit());
}
bool GameController::isTriggerExitBottom1(const BoxBase& note) const {
    return DistanceTo(*bottom1Transform, note) + note.sizeY <= 0;
}
bool GameController::isTriggerEnterTop(const BoxBase& note) const { return DistanceTo(*topTransform, note) <= 0; }
bool GameController::isTriggerEnterBottom1(const BoxBase& note) const {
    return DistanceTo(*bottom1Transform, note) <= 0;
}
bool GameController::IsBoxTouchLine(const BoxBase& note) const {
    return std::abs(DistanceToLine(note)) <= GameConstants::NOTE_TOUCH_RANGE;
}
bool GameController::IsBoxOverLine(const BoxBase& note, float distance) const {
    return DistanceToLine(note) <= -distance;
}

// --- What lies over the notes

void GameController::PushObjectPreventTouchDown(Object* object) { AddOnce(preventTouchDownObjects, object); }
void GameController::RemoveObjectPreventTouchDown(Object* object) { std::erase(preventTouchDownObjects, Ref(object)); }
void GameController::PushObjectPreventTouchUp(Object* object) { AddOnce(preventTouchUpObjects, object); }
void GameController::RemoveObjectPreventTouchUp(Object* object) { std::erase(preventTouchUpObjects, Ref(object)); }

// --- The targets and the splash

void GameController::PlayTouchAnim(int lane, bool isSecondRow) {
    AnimateLane(*this, lane, isSecondRow, &TapAreaController::PlayTouchAnim, [](ImageAnimate& image, float down) {
        image.isLoop = false;
        image.Play();
        Sequence().Append(MoveY(image.object(), down, dipTime)).Append(MoveY(image.object(), 0, dipTime));
    });
}

void GameController::PlayTouchAnimMiss(int lane, bool isSecondRow) {
    AnimateLane(*this, lane, isSecondRow, &TapAreaController::PlayMissAnim, [](ImageAnimate& image, float) {
        image.isLoop = false;
        image.Play("press");
        MoveY(image.object(), 0, dipTime);
    });
}

void GameController::StartLoopTouchAnim(int lane, bool isSecondRow) {
    AnimateLane(*this, lane, isSecondRow, &TapAreaController::StartLongTouchAnim, [](ImageAnimate& image, float down) {
        image.isLoop = true;
        image.Play();
        MoveY(image.object(), down, dipTime);
    });
}

void GameController::StopLoopTouchAnime(int lane, bool isSecondRow) {
    AnimateLane(*this, lane, isSecondRow, &TapAreaController::EndLongTouchAnim, [](ImageAnimate& image, float) {
        image.Stop();
        MoveY(image.object(), 0, dipTime);
    });
}

void GameController::addTouchEffect(const BoxBase& note, Vector3 position, int lane, const Shared<Template>& effect) {
    if (!SettingController::IsShowNoteSplash()) return;
    const Shared<Template>& ofStage = mapData->tapEffect ? mapData->tapEffect : touchEffectPrefab;
    const Shared<Template>& shown = effect ? effect : ofStage;
    const auto* model = shown ? shown->Root().Get<TouchEffect>() : nullptr;
    if (!model) return;
    ObjectCache& pool = touchEffectPoolHash[model->id];
    if (pool.cachedObjects.empty() && pool.usingObjects.empty()) pool.createInCache(shown->Root(), &object());
    Object& copy = *pool.getInCache();
    copy.position = position;
    auto& splash = *copy.Get<TouchEffect>();
    splash.SetEffectDirection(GetTouchEffectDirection(note));
    splash.Play(lane);
    pool.backToCacheAfter(copy, splash.time);
}

}  // namespace game
