#pragma once

#include "meta/filters/BaseTargetsFilter.h"

namespace game {

enum class ConditionMode { AND = 0, OR = 1 };

// Joins conditions that achievements also have texts and a picture from. The goals of challenges have CombinedFilter
// and OrFilter, which can tell how a play stands.
class BaseMultipleFilter : public BaseTargetsFilter {
public:
    game::ConditionMode ConditionMode = game::ConditionMode::AND;  // asks no more targets than it has to

    bool IsMatch(const IFilterCondition* condition) override;
    bool CanBeMet() const override;
};

class MultipleFilter : public BaseMultipleFilter {
public:
    std::string Description() const override { return ""; }
};

}  // namespace game
