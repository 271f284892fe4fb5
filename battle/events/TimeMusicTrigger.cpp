/*
 * Compares the music's time with timeTrigger at each frame and fires the list, or a random part of
 * it, a single time. The flag isTriggered blocks a second firing, and SkipAll sets it without
 * firing.
 */
#include "battle/events/TimeMusicTrigger.h"

#include "battle/GameController.h"
#include "core/RandomUtils.h"
#include "engine/objects/Describe.h"

namespace game {

void TimeMusicTrigger::OnFrame() {
    if (!isTriggered && GameController::THIS) {
        CheckAndTrigger(GameController::THIS->musicController->GetCurrentTimePlay());
    }
}

void TimeMusicTrigger::CheckAndTrigger(float time) {
    if (isTriggered || time <= timeTrigger) return;
    isTriggered = true;
    // Five wanted from a list of three become three; an empty list gives 0, which takes the whole,
    // empty list.
    if (numTriggerRandom > 0) numTriggerRandom = std::min(numTriggerRandom, static_cast<int>(listTrigger.size()));
    TriggerAll(numTriggerRandom > 0 ? RandomUtils::PickRandom(listTrigger, numTriggerRandom) : listTrigger);
}

void TimeMusicTrigger::DebugCheckAndTrigger(float time) {
    CheckAndTrigger(time);
    if (time < timeTrigger) isTriggered = false;
}

void TimeMusicTrigger::SkipAll(float time) { isTriggered |= time > timeTrigger; }

DESCRIBE(TimeMusicTrigger, BASE(Component) FIELDS(timeTrigger, listTrigger, numTriggerRandom))

}  // namespace game
