#pragma once

#include "core/Game.h"
#include "engine/objects/Component.h"

namespace game {

// The weeks of the story as a map. So far only what shows that one was cleared.
class WeekProgressionUI : public Component {
public:
    virtual void ScrollToWeek(int week, float seconds) = 0;
    virtual void PlayAnimClearWeek(int week) = 0;
    virtual void PlayAnimUnlockNextWeek() = 0;  // what follows the current one opens
};

}  // namespace game
