#include "tests/BallFingers.h"

#include "engine/input/Input.h"
#include "engine/objects/Object.h"
#include "modes/ball/LaneRules.h"
#include "modes/ball/Platform.h"
#include "modes/ball/Player.h"
#include "modes/ball/SkylaneGameManager.h"

using namespace game;

void BallFingers::Move(const GameController&) {
    const Player& ball = *SkylaneGameManager::ins->player;
    if (!ball.isMoving) {
        if (std::exchange(isDown_, false)) Input::FeedTouch(0, TouchPhase::Ended, place_);
        return;
    }
    const Platform& goal = *ball.toPlatform;
    const float x = ball.isDragging ? Aim(goal) : ball.lateralOffset;
    if (ball.isDragging) finger_ += (x - aim_) / ball.sensitivity;
    aim_ = x;

    const Object& eye = ball.mainCamera->object();
    Vector3 ground = eye.Find("Ground")->WorldPosition();
    ground.x = eye.WorldPosition().x + finger_;
    place_ = ball.mainCamera->WorldToScreen(ground);
    Input::FeedTouch(0, std::exchange(isDown_, true) ? TouchPhase::Moved : TouchPhase::Began, place_);
}

// To be late by a tenth of a second is as bad here as to be 0.7 beside the middle.
float BallFingers::Aim(const Platform& goal) {
    asked_.noteStartTime = goal.timePlay;
    asked_.lane = asked_.noteId = goal.noteID;
    const Hit hit = plan(asked_);
    const float side = goal.currentLane > LaneRules::middle ? -1 : 1;  // where there is room, also when it sways
    if (hit.never) return 5 * side;
    return goal.object().WorldPosition().x + side * (hit.beside ? 2 : 7 * hit.late);
}
