#pragma once

namespace engine {

enum class Haptic { MediumImpact, Failure };

// Vibrations that the player feels; on a desktop, in a game controller.
class Haptics {
public:
    static bool Play(Haptic pattern);  // false when nothing is felt
    static void Stop();
    static void SetEnabled(bool enabled);
};

}  // namespace engine
