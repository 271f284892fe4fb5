#pragma once

#include "engine/tween/Tween.h"

namespace engine {

// All tweens on their way. One is found by what it changes, or by its Id; a sequence by everything that it changes.
class Tweens {
public:
    static void Kill(const TweenId& id);    // where they are: nothing more is changed or called
    static void Finish(const TweenId& id);  // at their end, with everything that they call; the endless just stop
    static bool AreRunning(const TweenId& id);

private:
    friend class Engine;
    friend class Tween;
    static void Add(const Shared<TweenRun>& run);
    static void Step();
    static void Reset();
};

}  // namespace engine
