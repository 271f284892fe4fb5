#pragma once

#include "core/Game.h"

namespace game {

enum class BoostType { Health = 0, SpeedDown = 1, SpeedUp = 2, GhostTap = 3, LuckyStar = 4 };

// What the player has switched on for the coming play. It outlives the change of scenes.
class ActiveBoosts {
public:
    static inline bool isHealthBoost = false;
    static inline bool isSpeedDownBoost = false;
    static inline bool isSpeedUpBoost = false;
    static inline bool isGhostTapBoost = false;   // a tap beside the notes costs nothing
    static inline bool isLuckyStarBoost = false;  // a lucky star comes with the music, which clears this

    static bool IsAnyOn();
    static void ResetAll();

    static float GetSpeedMultiplier();   // of the notes, and of the score for short ones
    static float GetHealthMultiplier();  // of the longest health bar
};

}  // namespace game
