#include "modes/gun/GunController.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>
#include <glm/trigonometric.hpp>

#include "battle/GameController.h"
#include "core/settings/SettingController.h"
#include "engine/input/Input.h"
#include "engine/objects/Describe.h"
#include "engine/time/Time.h"
#include "engine/tween/Moves.h"
#include "engine/tween/Tweens.h"
#include "engine/window/Screen.h"
#include "media/AudioManager2.h"

namespace game {

void GunController::OnStart() {
    ins = this;
    gunTrans->position = gunLocalPosition;
    gunTrans->rotation = gunLocalEuler;
    AimAt(sightStartX);
}

void GunController::SetGunPosXConfig(float min, float max) {
    sightMinX = min;
    sightMaxX = max;
}

void GunController::SetShown(bool shown) { object().SetActive(shown); }

// --- Aiming

const Touch* GunController::Finger() {
    const auto fingers = Input::Touches();
    if (fingers.empty()) return nullptr;
    return Input::IsKey(fingers.back()) ? &fingers.back() : &fingers.front();
}

void GunController::FollowFinger() {
    const Touch* finger = Finger();
    if (!finger) return;
    const bool isNew = finger->phase == TouchPhase::Began || finger->index != finger_;
    const bool isKey = Input::IsKey(*finger);  // it moves only with its lane, when the screen changes its shape
    finger_ = finger->index;
    if (isNew && isKey) AimAt(GameController::THIS->mainCamera->ScreenToWorld(finger->position).x);
    isNew || isKey ? StartDrag(finger->position.x) : DragSight(finger->position.x - dragStartScreenX_);
}

void GunController::StartDrag(float screenX) {
    dragStartScreenX_ = screenX;
    dragStartSightX_ = gunSightTrans->position.x;
}

void GunController::DragSight(float distance) {
    const float share = distance / static_cast<float>(Screen::Width());
    const float x = dragStartSightX_ + share * (sightMaxX - sightMinX) * 2;
    AimAt(x);
    const bool isAtEdge = gunSightTrans->position.x != x;
    if (isAtEdge) StartDrag(dragStartScreenX_ + distance);  // it comes back as soon as the finger does
}

void GunController::AimAt(float x) {
    constexpr float turn = 86, mostLeft = -63, mostRight = 23;  // degrees
    x = std::clamp(x, sightMinX, sightMaxX);
    gunSightTrans->position = {x, gunSightTrans->position.y, 0};
    const float yaw = std::clamp(gunLocalEuler.y + x * turn / (sightMaxX - sightMinX), mostLeft, mostRight);
    gunTrans->rotation = {gunTrans->rotation.x, yaw, 0};
}

void GunController::DriftTo(float x) {
    constexpr float speed = 2;
    const float most = speed * Time::Delta(), from = gunSightTrans->position.x;
    AimAt(from + std::clamp(x - from, -most, most));
    dragStartSightX_ += gunSightTrans->position.x - from;
}

void GunController::OnLateFrame() {
    const Vector3 from = muzzle->WorldPosition(), to = gunSightTrans->WorldPosition();
    const Vector2 way(to - from);
    Object& shot = gunShotEff->object();
    shot.SetWorldPosition({from.x, from.y, 0});
    shot.rotation = {0, 0, glm::degrees(std::atan2(-way.x, way.y))};
    shot.scale = Vector3(glm::length(way));
}

// --- Shots

void GunController::Press() {
    StopShotEffLoop();
    Sequence().Append(ScaleTo(crosshair, 0.8f, 0.04f)).Append(ScaleTo(crosshair, 1, 0.08f)).Id(*this);
}

void GunController::PlayShotEff() { PlayShot(false); }
void GunController::PlayShotEffLoop() { PlayShot(true); }

void GunController::PlayShot(bool isLooped) {
    constexpr float kick = -5, half = 0.05f;
    gunShotEff->Play();
    PlaySound();
    StopShotEffLoop();
    Sequence shot;
    shot.Append(ScaleTo(crosshair, 1.6f, half))
        .Join(Tween(gunTrans, &Object::rotation, &Vector3::x, gunLocalEuler.x + kick, half))
        .Append(ScaleTo(crosshair, 1, half))
        .Join(Tween(gunTrans, &Object::rotation, &Vector3::x, gunLocalEuler.x, half));
    shot.Id(*this);
    if (isLooped) shot.Call(*this, [this] { RepeatShot(); }).Repeat();
}

void GunController::RepeatShot() {
    if (GameController::THIS && !GameController::THIS->isPlaying()) return;  // behind the pause screen
    gunShotEff->Stop();
    gunShotEff->Play();
    PlaySound();
}

void GunController::PlaySound() {
    if (!SettingController::IsGunSFXOn()) return;
    audioSource->volume = AudioManager2::Instance().sfxVolume();
    audioSource->SetPosition(0);
    audioSource->Play();
}

void GunController::StopShotEffLoop() {
    Tweens::Kill(*this);
    crosshair->scale = {1, 1, 1};
    gunTrans->rotation = {gunLocalEuler.x, gunTrans->rotation.y, gunLocalEuler.z};
}

DESCRIBE(GunController,
         BASE(Component) FIELDS(gunID, gunSightTrans, crosshair, gunTrans, muzzle, gunShotEff, audioSource,
                                gunLocalPosition, gunLocalEuler, sightStartX, sightMinX, sightMaxX))

}  // namespace game
