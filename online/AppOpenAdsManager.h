#pragma once

#include "core/Singleton.h"

namespace game {

// Adverts that are shown when the player comes back to the game. So far only what others tell it.
class AppOpenAdsManager : public Singleton<AppOpenAdsManager> {
public:
    float lastTimeShowAppOpenAd = -1000000;  // real time; the next one keeps its distance from this
};

}  // namespace game
