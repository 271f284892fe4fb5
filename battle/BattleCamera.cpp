#include "battle/BattleCamera.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "battle/notes/BoxBase.h"
#include "core/GameConstants.h"
#include "core/text/FormatUtil.h"
#include "engine/objects/Describe.h"
#include "engine/time/Time.h"
#include "engine/tween/Moves.h"
#include "engine/tween/Tweens.h"
#include "engine/window/Screen.h"

namespace game {
namespace {

constexpr float focusTime = 0.5f;
constexpr float introZoom = 0.4f, introZoomBeats = 2.5f;
constexpr const char* focusId = "CameraFocus";
constexpr const char* cameraZoomId = "CameraZoom";
constexpr const char* mapZoomId = "MapZoom";
constexpr const char* mapShakeId = "ScreenShake0";
constexpr const char* cameraShakeId = "ScreenShake1";

// Of the screen, to both sides of its middle as far as no notch covers one of them.
float FreeShareOfWidth() {
    const Rect free = Screen::SafeArea();
    const auto width = static_cast<float>(Screen::Width());
    return 1 - 2 * std::max(free.x, width - free.x - free.width) / width;
}

}  // namespace

void BattleCamera::OnCreate() {
    baseCameraSize = orthographicSize;
    fittedAspect_ = Aspect();
}

// --- How much it shows

void BattleCamera::UseStage(MapData& stage) {
    stage_ = stage;
    stage.object().scale *= stageScale;
    baseMapScale_ = stage.object().scale.x;
    mapZoom_ = 0;
}

void BattleCamera::FitWidth(float width) {
    fittedAspect_ = Aspect();
    const float size = width / std::min(fittedAspect_, GameConstants::MIN_CAMERA_ASPECT);
    const float freeAspect = fittedAspect_ * FreeShareOfWidth();
    const float oldSize = std::exchange(baseCameraSize, size * std::max(minAspect / freeAspect, 1.0f));
    orthographicSize = baseCameraSize * shownShare_;
    if (!scenery || !fitsScenery) return;
    scenery->scale *= baseCameraSize / oldSize;
    scenery->position *= baseCameraSize / oldSize;
}

// --- Zooms and shakes

void BattleCamera::SetCameraZoom(float zoom, float seconds) {
    Tweens::Kill(cameraZoomId);
    if (zoom <= -1) return;
    Tween(*this, shownShare_, 1 / (zoom + 1), seconds, [this](float share) {
        shownShare_ = share;
        orthographicSize = baseCameraSize * share;
    }).Id(cameraZoomId);
}

void BattleCamera::SetMapZoom(float zoom, float seconds) {
    if (!stage_) return;
    Tweens::Finish(std::string(mapShakeId) + "scale");
    Tweens::Kill(mapZoomId);
    mapZoom_ = zoom;
    const float factor = zoom + 1;
    ScaleTo(stage_->object(), factor < 0 ? -baseMapScale_ / factor : baseMapScale_ * factor, seconds).Id(mapZoomId);
}

void BattleCamera::ResetZoom() {
    constexpr float seconds = 0.5f;
    SetCameraZoom(0, seconds);
    if (mapZoom_ != 0) SetMapZoom(0, seconds);
}

// Without a tempo there is no beat to zoom out with.
Routine BattleCamera::PlayIntroZoom(float secondsPerBeat) {
    const bool hasTempo = secondsPerBeat > 0 && std::isfinite(secondsPerBeat);
    if (std::exchange(isIntroZoomDone_, true) || !hasIntroZoom || !hasTempo) co_return;
    isFocusLocked_ = true;
    SetCameraZoom(introZoom, 0);
    co_yield EndOfFrame{};
    const float seconds = introZoomBeats * secondsPerBeat;
    SetCameraZoom(0, seconds);
    co_yield Seconds(seconds);
    isFocusLocked_ = false;
}

void BattleCamera::ScreenShake(const std::string& stage, const std::string& camera, bool position, bool rotation,
                               bool scale) {
    const auto shake = [&](Object& target, const std::string& id, const std::string& text) {
        const auto numbers = FormatUtil::ParseNumbers<2>(text, ',');
        if (!numbers) return;
        const auto [seconds, strength] = *numbers;
        if (seconds <= 0 || strength == 0) return;
        const auto start = [&](Vector3 Object::* place, Vector3 reach, const char* kind) {
            Tweens::Finish(id + kind);  // the new one starts from the rest
            Shake(target, place, reach * strength, seconds).Id(id + kind);
        };
        if (position) start(&Object::position, {1, 1, 0}, "position");
        if (rotation) start(&Object::rotation, {0, 0, 90}, "rotation");
        if (scale) start(&Object::scale, {1, 1, 0}, "scale");
    };
    if (scale) Tweens::Finish(mapZoomId);
    if (stage_) shake(stage_->object(), mapShakeId, stage);
    shake(object(), cameraShakeId, camera);
}

void BattleCamera::StopShaking() {
    for (const std::string id : {mapShakeId, cameraShakeId}) {
        for (const char* kind : {"position", "rotation", "scale"}) Tweens::Finish(id + kind);
    }
}

// --- Whom it shows

void BattleCamera::FocusCharacter(Character* character) {
    if (isFocusingObject_ || !canFocusCharacter || !scenery) return;
    timeSinceLastHit = 0;
    const bool isShown = character && !isFocusLocked_;
    if (isShown) focusedCharacter = character;
    MoveScenery(isShown ? SceneryPlaceFor(*character) : Vector3(0));
}

// The way is measured in heights of the screen, whose size may change meanwhile.
Tween BattleCamera::MoveScenery(Vector3 place) {
    Tweens::Kill(focusId);
    const auto show = [this](Vector3 share) {
        if (scenery) scenery->SetWorldPosition(share * baseCameraSize);
    };
    return Tween(*this, scenery->WorldPosition() / baseCameraSize, place / baseCameraSize, focusTime, show).Id(focusId);
}

Vector3 BattleCamera::SceneryPlaceFor(const Character& character) const {
    const Vector3 now = scenery->WorldPosition();
    if (character.focusCameraTranform) {
        const Vector3 point = character.focusCameraTranform->WorldPosition();
        return {now.x - point.x, now.y - point.y, 0};
    }
    const Character* me = stage_ ? stage_->myPlayer.Get() : nullptr;
    const Character* opponent = stage_ ? stage_->opPlayer.Get() : nullptr;
    const Character* partner = &character == me ? opponent : &character == opponent ? me : nullptr;
    const bool isOnTheRight = partner && character.GetCenterPosition().x > partner->GetCenterPosition().x;
    const float x = now.x - (isOnTheRight ? character.GetLeftPosition() : character.GetRightPosition()).x;
    switch (focusHeight) {
        case FocusHeight::Feet:
            return {x, now.y - character.GetFootPosition().y, 0};
        case FocusHeight::Centre:
            return {x, now.y - character.GetCenterPosition().y, 0};
        case FocusHeight::Stage:
            break;
    }
    return {x, 0, 0};
}

void BattleCamera::LockFocusCharacter() {
    isFocusLocked_ = true;
    FocusCharacter(nullptr);
}

void BattleCamera::FocusObject(Object* target) {
    if (!target || !canFocusObject || !scenery) return;
    focusTarget_ = target;
    isFocusingObject_ = true;
    isFollowing_ = false;
    focusElapsed_ = 0;
    const Vector3 place = scenery->WorldPosition() - target->WorldPosition();
    MoveScenery({place.x, place.y, 0}).Then(*this, &BattleCamera::OnFocusObjectArrived);
}

void BattleCamera::OnFocusObjectArrived() {
    if (!focusTarget_ || !scenery) return;
    isFollowing_ = true;
    followSceneryOrigin_ = scenery->WorldPosition() / baseCameraSize;
    followObjectOrigin_ = focusTarget_->position;
}

void BattleCamera::FollowFocusObject() {
    if (!scenery || !isFocusingObject_ || (focusTarget_ && !isFollowing_)) return;
    if (focusTarget_ && (focusObjectTime_ == -1 || focusElapsed_ < focusObjectTime_)) {
        focusElapsed_ += Time::Delta();
        const Vector3 way = (focusTarget_->position - followObjectOrigin_) * scenery->scale.x;
        scenery->SetWorldPosition(followSceneryOrigin_ * baseCameraSize - way);
        return;
    }
    isFocusingObject_ = isFollowing_ = false;
    focusObjectTime_ = -1;
    MoveScenery({0, 0, 0});
}

// --- When it turns to another singer

void BattleCamera::CheckFocusCharacterChange(const BoxBase& note) {
    if (!stage_) return;
    if (stage_->isUseGfSection && note.boxBaseData.gfSection && stage_->girlFriendPlayer) {
        return TurnTo(stage_->GetGirlFriendPlayer(note.noteTag).front().Get(), note.boxBaseData.mustHitSection);
    }
    isFocusOnOpponent = focusedCharacter && (focusedCharacter == stage_->opPlayer ||
                                             std::ranges::count(stage_->opPlayers, focusedCharacter) > 0);
    if (TimeSinceTurn() < GameConstants::MIN_FOCUS_CHANGE_TIME) return;
    const auto& singers = note.isOpponent ? stage_->GetOpPlayer(note.noteTag) : stage_->GetMyPlayer(note.noteTag);
    Character* singer = singers.front().Get();
    const bool isInView = !focusedCharacter || !singer || focusedCharacter->tag == singer->tag;
    if (isFocusOnOpponent != note.isOpponent || !isInView) TurnTo(singer, note.isOpponent);
}

void BattleCamera::TurnTo(Character* singer, bool isOpponent) {
    FocusCharacter(singer);
    lastTurnTime_ = Time::SinceSceneLoad();
    isFocusOnOpponent = isOpponent;
}

float BattleCamera::TimeSinceTurn() const { return static_cast<float>(Time::SinceSceneLoad() - lastTurnTime_); }

void BattleCamera::TurnWhenIdle() {
    timeSinceLastHit += Time::Delta();
    if (!stage_ || timeSinceLastHit <= idleFocusDelay) return;
    FocusCharacter((focusedCharacter == stage_->myPlayer ? stage_->opPlayer : stage_->myPlayer).Get());
}

DESCRIBE_ENUM(FocusHeight, MEMBERS(Stage, Feet, Centre))
DESCRIBE(BattleCamera, BASE(Camera) FIELDS(scenery, focusHeight, canFocusCharacter, canFocusObject, hasIntroZoom,
                                           stageScale, fitsScenery))

}  // namespace game
