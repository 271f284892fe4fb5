#include "tests/WaitingFingers.h"

#include "engine/input/Input.h"
#include "modes/singertest/WaitingController.h"

using namespace game;

void WaitingFingers::Move(const GameController& play) {
    for (std::size_t lane = 0; lane < fingers_.size(); ++lane) {
        Finger& finger = fingers_[lane];
        const bool isHolding = finger.note && finger.note->IsLongNote() && !finger.note->isTouchEnded;
        if (!finger.isDown || isHolding) continue;
        Input::FeedTouch(static_cast<int>(lane), TouchPhase::Ended, finger.place);
        finger.isDown = false;
    }
    BoxBase* next = static_cast<const WaitingController&>(play).NextNote();
    if (!next) return;

    const Hit hit = plan(*next);
    const float line = play.GetPerfectArea(false)->WorldPosition().y;
    const float late = (line - next->object().WorldPosition().y) / play.boxSpeed;
    constexpr float frame = 1.0f / 60;
    constexpr int second = 60;
    const bool isWaiting = play.gameState == GameState::PAUSE_TUTORIAL;
    waitedFrames_ = isWaiting ? waitedFrames_ + 1 : 0;
    if (isWaiting ? hit.never && waitedFrames_ < second : hit.never || late + 1.5f * frame < 0) return;

    const int lane = hit.beside ? (next->lane + 1) % 4 : next->lane;
    Finger& finger = fingers_[static_cast<std::size_t>(lane)];
    if (finger.isDown) return;
    const float x = play.defaulBoxPos[static_cast<std::size_t>(lane)]->WorldPosition().x;
    finger = {*next, play.mainCamera->WorldToScreen({x, line, 0}), true};
    Input::FeedTouch(lane, TouchPhase::Began, finger.place);
}
