#pragma once

#include <vector>

#include "meta/filters/BaseAchievementFilter.h"

namespace game {

// Several conditions as one. A play is told by the result lines of those that have some.
class CombinedFilter : public BaseAchievementFilter, public IResultFilter {
public:
    std::vector<Shared<BaseAchievementFilter>> filters;  // asked until one is not met; without any, everything matches

    bool IsMatch(const IFilterCondition* condition) override;
    std::string Description() const override;
    bool CanBeMet() const override;
    bool IsBroken(const SongPlayRecord& record) const override;
    std::string DescribeResult(const SongPlayRecord& record) const override;
    std::string DescribeEventResult(const MatchCondition& condition) override;
};

// One of several ways to reach a goal.
class OrFilter : public BaseAchievementFilter, public IResultFilter {
public:
    std::vector<Shared<CombinedFilter>> orCollection;  // asked until one is met; without any, nothing matches

    bool IsMatch(const IFilterCondition* condition) override;
    std::string Description() const override;
    bool CanBeMet() const override;
    bool IsBroken(const SongPlayRecord& record) const override;
    std::string DescribeResult(const SongPlayRecord& record) const override;
    std::string DescribeEventResult(const MatchCondition& condition) override;
};

}  // namespace game
