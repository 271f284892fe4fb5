#pragma once

#include <vector>

#include "meta/filters/BaseAchievementFilter.h"

namespace game {

// Is met when something has happened so many times. Stands on the top level of an achievement only: it counts whenever
// it is asked.
class BaseCountableFilter : public BaseAchievementFilter, public IKeywordFilter {
public:
    int count = 0;
    CompareMode compareModes = CompareMode::EQUALS;      // of what was counted with `count`
    std::vector<Shared<BaseAchievementFilter>> targets;  // what meets all of them is counted; with none, nothing is

    bool IsMatch(const IFilterCondition* condition) override;  // throws without an achievementId
    AchievementProgress Progress() const override { return {GetCount(), count}; }
    std::string Description() const override;  // throws: no goal of a challenge can count
    bool IsAvatarAchievementFilter() const override;
    std::string ApplyKeywords(std::string text) const override;
    Shared<Sprite> Icon() const;  // of the first target with a song or week

    virtual void IncreaseCount() = 0;
    virtual int GetCount() const = 0;
};

// Counts anew with each start of the game.
class VolatineCountableFilter : public BaseCountableFilter {
public:
    void IncreaseCount() override { currentCount_++; }
    int GetCount() const override { return currentCount_; }

private:
    int currentCount_ = 0;
};

// Counts on after a restart. All such filters of one achievement share one count.
class NoneVolatineCountableFilter : public BaseCountableFilter {
public:
    void IncreaseCount() override;
    int GetCount() const override;
};

}  // namespace game
