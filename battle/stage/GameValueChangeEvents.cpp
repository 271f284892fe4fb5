#include "battle/stage/GameValueChangeEvents.h"

#include <algorithm>

#include "battle/GameController.h"
#include "engine/objects/Describe.h"

namespace game {

GameValueChangeEventData* GameValueChangeEventHandler::CurrentEvent() {
    const auto found = std::ranges::find_if(
        listEvents, [&](const auto& range) { return range.min <= currentValue && currentValue < range.max; });
    return found == listEvents.end() ? nullptr : &*found;
}

void GameValueChangeEventHandler::TriggerEvent() {
    if (auto* event = CurrentEvent()) event->trigger.Raise();
}

void GameValueChangeEventHandler::OnGameValueChange(float value) {
    currentValue = value;
    TriggerEvent();
}

void GameRangeChangeEventHandler::OnGameValueChange(float value) {
    const auto* before = CurrentEvent();
    currentValue = value;
    if (CurrentEvent() != before) TriggerEvent();
}

void GameAccuracyHandler::OnStart() {
    if (GameController::THIS) currentValue = GameController::THIS->GetAccuracy();
}

void GameHealthChangeEventHandler::OnStart() {
    if (GameController::THIS) currentValue = GameController::THIS->healthBar->PlayerShare();
}

DESCRIBE(GameValueChangeEventData, FIELDS(min, max, trigger))
DESCRIBE(GameValueChangeEventHandler, BASE(Component) FIELDS(listEvents) HANDLERS(TriggerEvent, OnGameValueChange))
DESCRIBE(GameRangeChangeEventHandler, BASE(GameValueChangeEventHandler))
DESCRIBE(GameAccuracyHandler, BASE(GameRangeChangeEventHandler))
DESCRIBE(GameHealthChangeEventHandler, BASE(GameRangeChangeEventHandler))

}  // namespace game
