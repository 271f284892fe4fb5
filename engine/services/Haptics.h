#pragma once

namespace engine {

enum class Haptic { MediumImpact, Failure };

// Lets a phone vibrate, and on a desktop a game controller.
class Haptics {
public:
    static bool AreThere();            // whether something can vibrate
    static bool Play(Haptic pattern);  // false when nothing can vibrate, or it is switched off
    static void Stop();
    static void SetEnabled(bool enabled);
};

}  // namespace engine
