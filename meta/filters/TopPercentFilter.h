#pragma once

#include "meta/filters/BaseAchievementFilter.h"

namespace game {

// A rank among the best players. It is only known at the end, and never with two players.
class TopPercentFilter : public BaseAchievementFilter, public IResultFilter {
public:
    float rating = 0;  // the rank has to be better than this, so 10 asks for 1 to 9

    bool IsMatch(const IFilterCondition* condition) override;
    std::string Description() const override;
    bool IsBroken(const SongPlayRecord& record) const override { return false; }
    std::string DescribeResult(const SongPlayRecord& record) const override;
    std::string DescribeEventResult(const MatchCondition& condition) override;

protected:
    virtual bool IsReachedBy(int topPercent) const { return topPercent < rating; }
};

// The best rank there is.
class MaxTopPercentFilter : public TopPercentFilter {
public:
    MaxTopPercentFilter() { rating = 1; }

protected:
    bool IsReachedBy(int topPercent) const override { return topPercent <= rating; }
};

}  // namespace game
