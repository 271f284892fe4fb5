#pragma once

#include "core/CommonUtils.h"
#include "meta/filters/BaseTargetsFilter.h"

namespace game {

// Is met when something has happened so many times: what meets all targets is counted. Stands on the top level of an
// achievement only, since it counts whenever it is asked.
class BaseCountableFilter : public BaseTargetsFilter {
public:
    int count = 0;
    CompareMode compareModes = CompareMode::EQUALS;  // of what was counted with `count`

    bool IsMatch(const IFilterCondition* condition) override;  // throws without an achievementId
    AchievementProgress Progress() const override { return {GetCount(), count}; }
    std::string Description() const override;  // throws: no goal of a challenge can count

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
