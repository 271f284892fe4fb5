#include "ui/EarlyPresses.h"

#include <algorithm>

#include "core/Game.h"
#include "engine/input/Input.h"
#include "engine/time/Time.h"

namespace game {
namespace {

constexpr float longest = 1.5f;  // real seconds; nobody waits longer

}  // namespace

void EarlyPresses::PassFrame() {
    const bool isPressed = std::ranges::count(Input::Touches(), TouchPhase::Began, &Touch::phase) > 0;
    seenFor_ += Time::RealDelta();
    quietFor_ = isPressed ? 0 : quietFor_ + Time::RealDelta();
}

bool EarlyPresses::Include(float moment, float rhythm) {
    const bool isEarly = seenFor_ < moment || (quietFor_ < rhythm && seenFor_ < longest);
    if (!isEarly) seenFor_ = longest;  // who has answered it once may go on as fast as they like
    return isEarly;
}

}  // namespace game
