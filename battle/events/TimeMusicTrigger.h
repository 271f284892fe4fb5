#pragma once

#include <vector>

#include "core/Game.h"
#include "ui/DoTrigger.h"

namespace game {

// Sets things off when the music passes a time.
class TimeMusicTrigger : public Component {
public:
    float timeTrigger = 0;  // seconds of the music
    std::vector<Ref<DoTrigger>> listTrigger;
    int numTriggerRandom = 0;  // so many of them, drawn by lot; all at 0
    bool isTriggered = false;

    void CheckAndTrigger(float time);
    void DebugCheckAndTrigger(float time);  // and gets ready again when the time is before its own
    void SkipAll(float time);

protected:
    void OnFrame() override;
};

}  // namespace game
