#include "ui/EarlyPresses.h"

#include <algorithm>

#include "core/Game.h"
#include "engine/input/Input.h"
#include "engine/time/Time.h"

namespace game {
namespace {

constexpr float moment = 0.6f;   // in which nobody could see it and press it
constexpr float rhythm = 0.6f;   // who goes on like this taps notes, perhaps of a slow song, and hasn't seen it yet
constexpr float longest = 1.5f;  // but nobody waits longer

}  // namespace

void EarlyPresses::PassFrame() {
    const bool isPressed = std::ranges::count(Input::Touches(), TouchPhase::Began, &Touch::phase) > 0;
    seenFor_ += Time::RealDelta();
    quietFor_ = isPressed ? 0 : quietFor_ + Time::RealDelta();
}

bool EarlyPresses::Include() {
    const bool isEarly = seenFor_ < moment || (quietFor_ < rhythm && seenFor_ < longest);
    if (!isEarly) seenFor_ = longest;  // who has answered it once may go on as fast as they like
    return isEarly;
}

}  // namespace game
