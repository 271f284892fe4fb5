#include "modes/ball/Player.h"

#include <algorithm>
#include <cmath>
#include <glm/trigonometric.hpp>
#include <numbers>
#include <utility>

#include "content/LevelController.h"
#include "core/settings/SettingController.h"
#include "engine/input/Input.h"
#include "engine/objects/Describe.h"
#include "engine/objects/Layers.h"
#include "engine/physics/Physics.h"
#include "engine/time/Time.h"
#include "modes/ball/LevelGenerator.h"
#include "modes/ball/SkylaneGameController.h"
#include "modes/ball/SkylaneGameManager.h"
#include "ui/MovingLoop.h"

namespace game {
namespace {

constexpr float widest = 5;   // that it goes to each side
constexpr float highest = 4;  // that it hops

}  // namespace

void Player::OnCreate() { partBody_ = jumpingPart->Get<RigidBody>(); }

// --- The round

void Player::Reset() {
    const LevelGenerator& road = *SkylaneGameManager::ins->levelGenerator;
    fromPlatform = road.GetSpecificPlatform(0);
    toPlatform = road.GetSpecificPlatform(1);
    Rest(fromPlatform->object().WorldPosition().x);
}

void Player::StartMoving() {
    sensitivity = SettingController::PlayerSensitivity();
    isMoving = true;
}

void Player::StopMoving() {
    if (!isMoving) return;
    isMoving = false;
    partBody_->isKinematic = false;
    if (shadow) shadow->SetActive(false);
    partBody_->velocity = {lateralOffset < 0 ? -9 : 9, 9, SpeedMoving / 2};
}

void Player::Revive() {
    if (!fromPlatform) return;
    if (auto sway = fromPlatform->object().Get<MovingLoop>()) sway->SetEnabled(false);
    Rest(fromPlatform->object().WorldPosition().x);
    const float time = fromPlatform->timePlay + gameController->GetNoteTimeOffset();
    gameController->musicController->SetTimePlayMusic(time);
    gameController->musicController->DebugSeekNoteToTime(time);
}

void Player::Rest(float x) {
    isMoving = isDragging = false;
    partBody_->isKinematic = true;
    object().position.z = fromPlatform->object().WorldPosition().z;
    lateralOffset = x;
    jumpingPart->position = {x, 0, 0};
    if (shadow) {
        shadow->position.x = x;
        shadow->SetActive(true);
    }
    jumpingPart->rotation = {};
    jumpingPart->scale = Vector3(baseSize);
    lastPartPosition_ = jumpingPart->WorldPosition();
}

// It stays where it is.
void Player::ChangeSpeed() {
    const float now = MusicTime(), place = PlaceAt(now);
    SpeedMoving = gameController->boxSpeed;
    origin_ += place - PlaceAt(now);
}

float Player::MusicTime() const { return gameController->musicController->GetCurrentTimePlay(); }

bool Player::IsOnItsWay() const {
    constexpr float late = 0.25f;  // it lands in the next frame
    const float time = MusicTime() - gameController->GetNoteTimeOffset();
    return fromPlatform && time > fromPlatform->timePlay - late && time < toPlatform->timePlay + late;
}

// --- Every frame

void Player::OnFrame() {
    if (gameController->gameState == GameState::PAUSE) return;
    if (gameController->HasEnded()) StopMoving();
    if (!isMoving) return;
    if (gameController->isPlaying()) Steer();
    MoveForward();
    Hop();
    Squash();
}

// A finger takes the ball along from where it is, and its way back counts at once, however far it has gone.
void Player::Steer() {
    const float frames = Time::Delta() * 60;
    const bool isBotPlay = LevelController::ins->isBotPlay;
    const auto finger = isBotPlay ? std::nullopt : FindFinger();
    float target = lateralOffset + Input::Stick().x * 0.6f;
    if (isBotPlay) {
        target = toPlatform->object().WorldPosition().x;
    } else if (finger) {
        if (!isDragging || Input::IsPointerDown()) dragAnchor_ = *finger - lateralOffset / sensitivity;
        target = std::clamp((*finger - dragAnchor_) * sensitivity, -widest, widest);
        dragAnchor_ = *finger - target / sensitivity;
    }
    isDragging = finger.has_value();
    if (steerHint && target != lateralOffset) steerHint->SetActive(false);
    const float share = 1 - std::pow(0.6f, frames);
    lateralOffset = std::clamp(lateralOffset + (target - lateralOffset) * share, -widest, widest);
}

// How far to the side it is on the ground, as the camera sees it.
std::optional<float> Player::FindFinger() const {
    if (!Input::IsPointerHeld()) return {};
    const auto hit = Physics::Cast(mainCamera->ScreenRay(Input::PointerPosition()), 100, Layers::Mask(groundLayer));
    if (!hit) return {};
    return hit->point.x - mainCamera->object().WorldPosition().x;
}

void Player::MoveForward() {
    const float start = fromPlatform->object().WorldPosition().z;  // it waits there for the music
    object().position.z = std::max(PlaceAt(MusicTime()), start);
    mainCamera->object().position.x = lateralOffset * cameraSway;
}

// On its way it also touches the road: with the notes of the other side and, in a rest, with every beat.
void Player::Hop() {
    while (object().position.z >= toPlatform->object().WorldPosition().z) Land();
    const Vector3 from = fromPlatform->object().WorldPosition(), to = toPlatform->object().WorldPosition();
    hopDistance = glm::distance(from, to);
    hopProgress = std::clamp((object().position.z - from.z) / (to.z - from.z), 0.0f, 1.0f);

    const float start = fromPlatform->timePlay, length = toPlatform->timePlay - start;
    const float time = start + hopProgress * length;
    const auto [last, next] = gameController->NotesAround(time);
    const float since = std::max(last, start), until = std::min(next, start + length);
    const float hops = std::max(std::round((until - since) / gameController->musicController->timePerBeat), 1.0f);
    const float progress = (time - since) / (until - since) * hops;
    hopArc = std::abs(std::cos((progress - std::floor(progress) - 0.5f) * std::numbers::pi_v<float>));
    const float way = hopDistance * (until - since) / length / hops;
    const float height = std::min(jumpHeigh * way * 0.1f, highest) * hopArc;
    jumpingPart->position = {lateralOffset, height, 0};
    if (shadow) shadow->position.x = lateralOffset;
}

// As at 60 frames a second, whatever the display shows.
void Player::Squash() {
    const Vector3 now = jumpingPart->WorldPosition();
    const Vector3 way = (now - std::exchange(lastPartPosition_, now)) / std::max(Time::Delta() * 60, 0.001f);
    const float length = glm::length(way);
    if (length == 0) return;
    jumpingPart->rotation = {glm::degrees(-std::asin(way.y / length)), glm::degrees(std::atan2(way.x, way.z)), 0};
    const float stretch = length * scaleMultiplyer;
    const float across = std::clamp(baseSize - stretch, 0.4f, 2.0f);
    jumpingPart->scale = {across, across, std::clamp(baseSize + stretch, 0.4f, 3.0f)};
}

// --- Landing. It is judged where the ball was at the moment of the note, however long the frame was.

void Player::Land() {
    constexpr float reach = 0.5f;
    const float now = object().position.z;
    object().position.z = toPlatform->object().WorldPosition().z;
    jumpingPart->position = {lateralOffset, 0, 0};
    const bool isHit = !Physics::InSphere(jumpingPart->WorldPosition(), reach, Layers::Mask(platformLayer)).empty();
    isHit ? HitPlatform() : MissPlatform();
    object().position.z = now;
}

void Player::HitPlatform() {
    Platform& platform = *toPlatform;
    const Vector3 place = platform.object().WorldPosition();
    if (hitEffect) {
        hitEffect->object().SetWorldPosition(place);
        hitEffect->Play();
    }
    constexpr Vector3 top(0, 0.3f, 0);
    const float distance = glm::distance(jumpingPart->WorldPosition(), place + top);
    platform.Hit(distance < SkylaneTuning::PerfectDistance);
    const ChartNote* note = platform.noteData;
    if (note) gameController->Sing(*note, true);

    fromPlatform = toPlatform;
    toPlatform = SkylaneGameManager::ins->levelGenerator->GetNextPlatform();
    SkylaneGameManager::ins->AddScore(distance);
    gameController->healthBar->Increase(1);
    gameController->TruePressButton(false);
    gameController->countBoxPass(true);
    if (note) gameController->OnBoxTriggerPrefectLine(*note);
}

void Player::MissPlatform() {
    LevelGenerator& road = *SkylaneGameManager::ins->levelGenerator;
    road.GetSpecificPlatformBack(1).PlayFailEff();
    const ChartNote* note = toPlatform->noteData;
    const int direction = toPlatform->noteID;
    if (note) gameController->OnBoxTriggerPrefectLine(*note);

    fromPlatform = toPlatform;
    toPlatform = road.GetNextPlatform();
    gameController->MissPressButton(direction, false);
    gameController->countBoxPass(true);
}

DESCRIBE(Player, BASE(Component) FIELDS(gameController, jumpingPart, mainCamera, hitEffect, shadow, steerHint,
                                        groundLayer, platformLayer, jumpHeigh, baseSize, scaleMultiplyer, cameraSway))

}  // namespace game
