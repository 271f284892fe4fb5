#include "meta/filters/BaseCountableFilter.h"

#include <algorithm>
#include <stdexcept>

#include "content/profile/AchievementProgressStore.h"
#include "content/profile/ServiceRegistry.h"
#include "engine/objects/Describe.h"
#include "meta/Present.h"

namespace game {

bool BaseCountableFilter::IsMatch(const IFilterCondition* condition) {
    if (achievementId.empty()) throw std::logic_error("Achievement id is not assigned!");
    auto present = Present(targets);
    const auto matches = [&](BaseAchievementFilter& target) { return target.IsMatch(condition); };
    if (present.empty() || !std::ranges::all_of(present, matches)) return false;
    IncreaseCount();
    return CommonUtils::Compare(compareModes, GetCount(), count);
}

std::string BaseCountableFilter::Description() const {
    throw std::logic_error("What is counted has no description: " + name);
}

void NoneVolatineCountableFilter::IncreaseCount() {
    ServiceRegistry::Instance().AchievementStorage().IncrementCounter(achievementId);
}

int NoneVolatineCountableFilter::GetCount() const {
    return ServiceRegistry::Instance().AchievementStorage().GetCounter(achievementId);
}

DESCRIBE(BaseCountableFilter, BASE(BaseTargetsFilter) FIELDS(count, compareModes))
DESCRIBE(VolatineCountableFilter, BASE(BaseCountableFilter))
DESCRIBE(NoneVolatineCountableFilter, BASE(BaseCountableFilter))

}  // namespace game
