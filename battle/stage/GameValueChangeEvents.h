#pragma once

#include <vector>

#include "core/Game.h"
#include "engine/objects/Component.h"
#include "engine/objects/Event.h"

namespace game {

struct GameValueChangeEventData {
    float min = 0, max = 0;  // the second is not part of it
    Event<> trigger;
};

// Lets a stage react to how the play goes. This one fires at every value.
class GameValueChangeEventHandler : public Component {
public:
    float currentValue = 0;
    std::vector<GameValueChangeEventData> listEvents;  // the first that holds the value counts

    virtual void TriggerEvent();
    virtual void OnGameValueChange(float value);
};

// These fire when the value comes into another range.
class GameAccuracyHandler : public GameValueChangeEventHandler {  // percent
public:
    void OnGameValueChange(float value) override;

protected:
    void OnStart() override;
};
class GameHealthChangeEventHandler : public GameValueChangeEventHandler {  // 0 to 1
public:
    void OnGameValueChange(float value) override;

protected:
    void OnStart() override;
};

}  // namespace game
