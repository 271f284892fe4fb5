#include "content/ActiveBoosts.h"

#include "core/GameConstants.h"

namespace game {

bool ActiveBoosts::IsAnyOn() {
    return isHealthBoost || isSpeedDownBoost || isSpeedUpBoost || isGhostTapBoost || isLuckyStarBoost;
}

void ActiveBoosts::ResetAll() {
    isHealthBoost = isSpeedDownBoost = isSpeedUpBoost = isGhostTapBoost = isLuckyStarBoost = false;
}

float ActiveBoosts::GetSpeedMultiplier() {
    const float slower = isSpeedDownBoost ? GameConstants::BOOST_SPEED_DOWN_FACTOR : 1;
    return isSpeedUpBoost ? slower * GameConstants::BOOST_SPEED_UP_FACTOR : slower;
}

float ActiveBoosts::GetHealthMultiplier() { return isHealthBoost ? GameConstants::BOOST_HEALTH_FACTOR : 1; }

}  // namespace game
