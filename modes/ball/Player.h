#pragma once

#include <optional>
#include <string>

#include "core/Game.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Particles.h"
#include "engine/physics/RigidBody.h"

namespace game {

class Platform;
namespace Skylane {
class SkylaneGameController;
}

// The ball, which hops from platform to platform as the music goes, and is steered to the sides. Its object moves along
// the road; the ball itself is a part of it.
class Player : public Component {
public:
    // --- Set by the scene
    Ref<Skylane::SkylaneGameController> gameController;
    Ref<Object> jumpingPart;  // the ball, with a RigidBody
    Ref<Camera> mainCamera;   // that of the road
    Ref<Particles> hitEffect;
    Ref<Object> shadow;         // on the road, where it would come down
    Ref<Object> steerHint;      // shown until a finger steers
    std::string groundLayer;    // of what fingers are measured on
    std::string platformLayer;  // of what it can land on
    float jumpHeigh = 5;        // how high it hops over a way of 10
    float baseSize = 1;
    float scaleMultiplyer = 1;  // how much its speed stretches it
    float cameraSway = 0;       // the share of its way to the sides that the camera goes, too

    // --- The round
    void Reset();        // to the start of the road
    void StartMoving();  // with the music
    void StopMoving();   // it flies off the road
    void Revive();       // to the platform that it has left last, and the music with it
    void ChangeSpeed();  // to that of the play; the road has to follow

    float PlaceAt(float time) const { return time * SpeedMoving + origin_; }  // on the road, for a time of the music
    bool IsOnItsWay() const;  // false when the music has jumped to elsewhere on the road

    // --- What it does now
    float SpeedMoving = 10;  // units a second
    float sensitivity = 0;   // how much farther than the finger it goes
    float lateralOffset = 0;
    bool isDragging = false, isMoving = false;
    float hopDistance = 0;
    float hopProgress = 0, hopArc = 0;  // 0 to 1: how far it is on its way, and how high
    Ref<Platform> fromPlatform, toPlatform;

protected:
    void OnCreate() override;
    void OnFrame() override;

private:
    void Steer();
    std::optional<float> FindFinger() const;
    void MoveForward();
    void Hop();
    void Squash();
    void Land();
    void HitPlatform();
    void MissPlatform();
    void Rest(float x);
    float MusicTime() const;

    Ref<RigidBody> partBody_;
    float origin_ = 0;      // where the road would begin with the music: it moves when the speed changes
    float dragAnchor_ = 0;  // where a finger would be that holds the ball in the middle
    Vector3 lastPartPosition_;
};

}  // namespace game
