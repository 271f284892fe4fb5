#pragma once

#include "meta/achievements/BaseAchievement.h"

namespace game {

// All achievements that there are. Their ids are unique, since what the player has reached is stored under them.
class AchievementCollection : public Asset {
public:
    std::vector<Shared<BaseAchievement>> allAchievements;  // as designers list them

    std::vector<Shared<BaseAchievement>> AllAchievements() const;  // first those that tell of a newly opened mode
    std::vector<Shared<BaseAchievement>> UncollectedAchievements() const;

    // Those that the player reaches with this activity. They are collected from now on. Ask once for each activity:
    // all others may have counted it.
    std::vector<Shared<BaseAchievement>> Evaluate(const IGameActivity& activity) const;
};

}  // namespace game
