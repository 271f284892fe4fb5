#include "meta/filters/CombinedFilter.h"

#include <algorithm>

#include "engine/objects/Describe.h"
#include "meta/Present.h"

namespace game {

bool CombinedFilter::IsMatch(const IFilterCondition* condition) {
    return std::ranges::all_of(Present(filters),
                               [&](BaseAchievementFilter& filter) { return filter.IsMatch(condition); });
}

std::string CombinedFilter::Description() const {
    return JoinTexts(Present(filters), " & ", &BaseAchievementFilter::Description);
}

bool CombinedFilter::CanBeMet() const {
    return std::ranges::all_of(Present(filters), &BaseAchievementFilter::CanBeMet);
}

bool CombinedFilter::IsBroken(const SongPlayRecord& record) const {
    return std::ranges::any_of(PresentAs<IResultFilter>(filters),
                               [&](const IResultFilter& filter) { return filter.IsBroken(record); });
}

std::string CombinedFilter::DescribeResult(const SongPlayRecord& record) const {
    return JoinTexts(PresentAs<IResultFilter>(filters), "\n",
                     [&](const IResultFilter& filter) { return filter.DescribeResult(record); });
}

std::string CombinedFilter::DescribeEventResult(const MatchCondition& condition) {
    return JoinTexts(PresentAs<IResultFilter>(filters), "\n",
                     [&](IResultFilter& filter) { return filter.DescribeEventResult(condition); });
}

bool OrFilter::IsMatch(const IFilterCondition* condition) {
    return std::ranges::any_of(Present(orCollection), [&](CombinedFilter& way) { return way.IsMatch(condition); });
}

std::string OrFilter::Description() const {
    return JoinTexts(Present(orCollection), "\n", &CombinedFilter::Description);
}

bool OrFilter::CanBeMet() const { return std::ranges::any_of(Present(orCollection), &CombinedFilter::CanBeMet); }

bool OrFilter::IsBroken(const SongPlayRecord& record) const {
    return std::ranges::all_of(Present(orCollection), [&](const CombinedFilter& way) { return way.IsBroken(record); });
}

std::string OrFilter::DescribeResult(const SongPlayRecord& record) const {
    return JoinTexts(Present(orCollection), "\n",
                     [&](const CombinedFilter& way) { return way.DescribeResult(record); });
}

std::string OrFilter::DescribeEventResult(const MatchCondition& condition) {
    return JoinTexts(Present(orCollection), "\n",
                     [&](CombinedFilter& way) { return way.DescribeEventResult(condition); });
}

DESCRIBE(CombinedFilter, BASE(BaseAchievementFilter) FIELDS(filters))
DESCRIBE(OrFilter, BASE(BaseAchievementFilter) FIELDS(orCollection))

}  // namespace game
