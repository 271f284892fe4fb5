#pragma once

#include <vector>

#include "core/Game.h"
#include "engine/objects/Component.h"
#include "engine/objects/Event.h"

namespace game {

struct GameValueChangeEventData {
    float min = 0, max = 0;  // from min on, and below max
    Event<> trigger;
};

// Lets a stage react to a value. This one fires whenever it is told one, even the same again. A play tells values only
// to the two handlers at the end of this file.
class GameValueChangeEventHandler : public Component {
public:
    float currentValue = 0;
    std::vector<GameValueChangeEventData> listEvents;  // the first that holds the value counts

    virtual void TriggerEvent();
    virtual void OnGameValueChange(float value);

protected:
    GameValueChangeEventData* CurrentEvent();
};

// Fires only when the value comes into another range.
class GameRangeChangeEventHandler : public GameValueChangeEventHandler {
public:
    void OnGameValueChange(float value) override;
};

class GameAccuracyHandler : public GameRangeChangeEventHandler {  // percent
protected:
    void OnStart() override;
};

class GameHealthChangeEventHandler : public GameRangeChangeEventHandler {  // the player's share of the health, 0 to 1
protected:
    void OnStart() override;
};

}  // namespace game
