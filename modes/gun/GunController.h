#pragma once

#include <string>

#include "battle/UpperRooms.h"
#include "engine/draw/Particles.h"
#include "engine/input/Input.h"
#include "engine/objects/Object.h"
#include "engine/sound/AudioSource.h"

namespace game {

// A toy that shoots where its sight is. A finger drags the sight sideways from wherever it comes down, a key takes it
// to its lane, and the gun turns after it.
class GunController : public Component, public IGun {
public:
    static inline Ref<GunController> ins;  // that of the running play

    // --- What it is made of
    std::string gunID;  // the name of its template in Prefabs/Guns
    Ref<Object> gunSightTrans;
    Ref<Object> crosshair;      // of the sight; it grows with each shot
    Ref<Object> gunTrans;       // what is seen of it; lists show this alone
    Ref<Object> muzzle;         // where shots leave it
    Ref<Particles> gunShotEff;  // flies from 0 0 to the sight, which it sees at 0 1
    Ref<AudioSource> audioSource;
    Vector3 gunLocalPosition{0.5f, -1.15f, -8};
    Vector3 gunLocalEuler{-13, -20, 0};  // with the sight in the middle

    // --- Its sight; all places are the sight's own x
    float sightStartX = 0;
    float sightMinX = -3, sightMaxX = 3;
    void SetGunPosXConfig(float min, float max);
    // The first one, or the last key: who plays with keys presses the next while the one before is still down.
    static const Touch* Finger();
    void FollowFinger();  // happens in every frame; the play asks for it before it looks what is in the sight
    void AimAt(float x);
    void DriftTo(float x);  // a little in each frame; the finger drags it on from where it is then
    void SetShown(bool shown) override;

    // --- Its shots
    void Press();  // the finger has come down; a hit follows at once, or none
    void PlayShotEff();
    void PlayShotEffLoop();  // until it is stopped, or another shot follows
    void StopShotEffLoop();

protected:
    void OnStart() override;
    void OnFrame() override { FollowFinger(); }
    void OnLateFrame() override;
    void OnDisable() override { StopShotEffLoop(); }

private:
    void StartDrag(float screenX);
    void DragSight(float distance);  // in pixels
    void PlayShot(bool isLooped);
    void RepeatShot();
    void PlaySound();

    int finger_ = -1;  // that drags the sight
    float dragStartScreenX_ = 0, dragStartSightX_ = 0;
};

}  // namespace game
