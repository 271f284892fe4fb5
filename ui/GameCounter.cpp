#include "ui/GameCounter.h"

#include <algorithm>

#include "engine/objects/Describe.h"

namespace game {

void GameCounter::OnStart() {
    if (progressBar) progressBar->fillAmount = 0;
}

void GameCounter::Count(float delta) {
    SetCount(currentCount + delta);
    const auto event = std::ranges::find_if(listEvents, [count = currentCount](const GameCounterEvent& each) {
        return each.countMin <= count && count <= each.countMax;
    });
    if (event != listEvents.end() && event->trigger) event->trigger->Trigger();
}

void GameCounter::SetCount(float value) {
    currentCount = value;
    if (counterText) {
        counterText->text = Format("{0}{1}{2}", prefixCounterText, value + offsetCountDisplay, afterFixCounterText);
    }
    if (!progressBar) return;
    if (minCount < maxCount) {
        progressBar->fillAmount = std::clamp((value - minCount) / (maxCount - minCount), 0.0f, 1.0f);
    } else {
        progressBar->object().SetActive(false);
    }
}

DESCRIBE(GameCounter, BASE(Component) FIELDS(counterID, counterText, progressBar, minCount, maxCount, currentCount,
                                             prefixCounterText, afterFixCounterText, offsetCountDisplay, listEvents)
                          HANDLERS(Count, SetCount))
DESCRIBE(GameCounterEvent, FIELDS(countMin, countMax, trigger))

}  // namespace game
