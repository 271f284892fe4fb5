#include "meta/filters/MultipleFilter.h"

#include <algorithm>

#include "engine/objects/Describe.h"
#include "meta/Present.h"

namespace game {

bool BaseMultipleFilter::IsMatch(const IFilterCondition* condition) {
    auto present = Present(targets);
    const auto matches = [&](BaseAchievementFilter& target) { return target.IsMatch(condition); };
    switch (ConditionMode) {
        case game::ConditionMode::AND:
            return !present.empty() && std::ranges::all_of(present, matches);
        case game::ConditionMode::OR:
            return std::ranges::any_of(present, matches);
    }
    return false;
}

bool BaseMultipleFilter::CanBeMet() const {
    if (ConditionMode == game::ConditionMode::AND) return BaseTargetsFilter::CanBeMet();
    return std::ranges::any_of(Present(targets), &BaseAchievementFilter::CanBeMet);
}

DESCRIBE_ENUM(ConditionMode, MEMBERS(AND, OR))
DESCRIBE(BaseMultipleFilter, BASE(BaseTargetsFilter) FIELDS(ConditionMode))
DESCRIBE(MultipleFilter, BASE(BaseMultipleFilter))

}  // namespace game
