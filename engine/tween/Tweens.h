#pragma once

#include "engine/tween/Tween.h"

namespace engine {

// Ends running tweens early. A tween is found by its target or by its Id; a sequence also by those of its parts.
class Tweens {
public:
    static void Kill(const TweenId& id);    // at once: values stay as they are, and handlers are not called
    static void Finish(const TweenId& id);  // jumps to the end and calls the handlers; endless ones are killed
    static bool AreRunning(const TweenId& id);

private:
    friend class Engine;
    friend class Tween;
    static void Add(const Shared<TweenRun>& run);
    static void Step();
    static void Reset();
};

}  // namespace engine
