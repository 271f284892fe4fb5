#pragma once

#include <string>
#include <vector>

#include "engine/interface/Image.h"
#include "engine/interface/Text.h"
#include "ui/DoTrigger.h"

namespace game {

struct GameCounterEvent {
    float countMin = 0, countMax = 0;  // both included
    Ref<DoTrigger> trigger;
};

// Counts what happens in a scene, and shows it as a number and a bar.
class GameCounter : public Component {
public:
    std::string counterID;  // for whoever looks for it
    Ref<Text> counterText;
    Ref<Image> progressBar;
    float minCount = 0, maxCount = 0;  // what the bar shows; without a range there is no bar
    float currentCount = 0;
    std::string prefixCounterText, afterFixCounterText;  // around the number
    float offsetCountDisplay = 0;                        // added to what is shown
    std::vector<GameCounterEvent> listEvents;            // Count fires the first one that fits

    void Count(float delta);
    void SetCount(float value);

protected:
    void OnStart() override;
};

}  // namespace game
