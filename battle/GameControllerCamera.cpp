#include <algorithm>
#include <cmath>
#include <utility>

#include "battle/GameController.h"
#include "core/GameConstants.h"
#include "core/text/FormatUtil.h"
#include "engine/time/Time.h"
#include "engine/tween/Moves.h"
#include "engine/tween/Tweens.h"

namespace game {
namespace {

constexpr float focusTime = 0.5f;
constexpr float introZoom = 0.4f, introZoomBeats = 2.5f;
constexpr const char* mapZoomId = "MapZoom";
constexpr const char* mapShakeId = "ScreenShake0";
constexpr const char* cameraShakeId = "ScreenShake1";

}  // namespace

// --- Zooms and shakes

void GameController::SetCameraZoom(float zoom, float seconds) {
    Tweens::Kill(mainCamera);
    if (zoom > -1) Tween(mainCamera, &Camera::orthographicSize, baseCameraSize / (zoom + 1), seconds);
}

void GameController::SetMapZoom(float zoom, float seconds) {
    Tweens::Finish(std::string(mapShakeId) + "scale");
    Tweens::Kill(mapZoomId);
    currentMapZoom = zoom + 1;
    const float scale = currentMapZoom < 0 ? -baseMapScale / currentMapZoom : baseMapScale * currentMapZoom;
    ScaleTo(mapData->object(), scale, seconds).Id(mapZoomId);
}

void GameController::ScreenShake(const std::string& stage, const std::string& camera, bool position, bool rotation,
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
    shake(mapData->object(), mapShakeId, stage);
    shake(mainCamera->object(), cameraShakeId, camera);
}

Routine GameController::PlayIntroZoom() {
    const float seconds = introZoomBeats * musicController->timePerBeat;
    if (std::exchange(isIntroZoomDone, true) || !std::isfinite(seconds)) co_return;  // a chart may have no tempo
    isFocusLocked = true;
    SetCameraZoom(introZoom, 0);
    co_yield EndOfFrame{};
    SetCameraZoom(0, seconds);
    co_yield Seconds(seconds);
    isFocusLocked = false;
}

// --- What the player looks at: the stage is moved, not the camera

void GameController::FocusCharacter(Character* character) {
    if (isFocusingObject) return;
    timeSinceLastHit = 0;
    Tweens::Kill(background);
    if (!character || isFocusLocked) {
        MoveXInWorld(background, 0, focusTime);
        return;
    }
    focusedCharacter = character;
    Vector3 point{0, 0, 0};
    if (character->focusCameraTranform) {
        point = character->focusCameraTranform->WorldPosition();
    } else {
        const Character* me = mapData->myPlayer.Get();
        const Character* opponent = mapData->opPlayer.Get();
        const Character* partner = character == me ? opponent : character == opponent ? me : nullptr;
        const bool isOnTheRight = partner && character->GetCenterPosition().x > partner->GetCenterPosition().x;
        point.x = isOnTheRight ? character->GetLeftPosition().x : character->GetRightPosition().x;
    }
    const Vector3 stage = background->WorldPosition();
    MoveInWorld(background, {stage.x - point.x, point.y == 0 ? 0 : stage.y - point.y, 0}, focusTime);
}

void GameController::LockFocusCharacter() {
    isFocusLocked = true;
    FocusCharacter(nullptr);
}

void GameController::UnlockFocusCharacter() { isFocusLocked = false; }

// The singer of a note that has reached the line.
void GameController::CheckFocusCharacterChange(const BoxBase& note) {
    const float now = Time::SinceSceneLoad();
    const auto focus = [&](const std::vector<Ref<Character>>& singers, bool isOpponent) {
        FocusCharacter(singers.front().Get());
        lastFocusChangeTime = now;
        isFocusOnOpponent = isOpponent;
    };
    if (mapData->isUseGfSection && note.boxBaseData.gfSection && mapData->girlFriendPlayer) {
        return focus(mapData->GetGirlFriendPlayer(note.noteTag), note.boxBaseData.mustHitSection);
    }
    isFocusOnOpponent = focusedCharacter && (focusedCharacter == mapData->opPlayer ||
                                             std::ranges::count(mapData->opPlayers, focusedCharacter) > 0);
    if (now - lastFocusChangeTime < GameConstants::MIN_FOCUS_CHANGE_TIME) return;
    const auto& singers = note.isOpponent ? mapData->GetOpPlayer(note.noteTag) : mapData->GetMyPlayer(note.noteTag);
    const bool isInView = !focusedCharacter || !singers.front() || focusedCharacter->tag == singers.front()->tag;
    if (isFocusOnOpponent != note.isOpponent || !isInView) focus(singers, note.isOpponent);
}

void GameController::FocusObject(Object* target) {
    if (!target) return;
    focusTarget = target;
    isFocusingObject = true;
    isFocusFollowing = false;
    focusElapsed = 0;
    Tweens::Kill(background);
    const Vector3 place = background->WorldPosition() - target->WorldPosition();
    MoveInWorld(background, {place.x, place.y, 0}, focusTime).Then(*this, &GameController::OnFocusObjectArrived);
}

void GameController::OnFocusObjectArrived() {
    if (!focusTarget) return;
    isFocusFollowing = true;
    followBackgroundOrigin = background->WorldPosition();
    followObjectOrigin = focusTarget->position;
}

void GameController::UpdateFocusObject() {
    if (!isFocusingObject || (gameState != GameState::PLAYING && gameState != GameState::PAUSE_TUTORIAL)) return;
    if (focusTarget && !isFocusFollowing) return;  // on the way to it
    if (focusTarget && (focusObjectTime == -1 || focusElapsed < focusObjectTime)) {
        focusElapsed += Time::Delta();
        const Vector3 way = (focusTarget->position - followObjectOrigin) * background->scale.x;
        background->SetWorldPosition(followBackgroundOrigin - way);
        return;
    }
    isFocusingObject = isFocusFollowing = false;
    focusObjectTime = -1;
    MoveInWorld(background, {0, 0, 0}, focusTime);
}

}  // namespace game
