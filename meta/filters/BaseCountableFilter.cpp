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
    if (present.empty()) return false;
    if (!std::ranges::all_of(present, [&](BaseAchievementFilter& target) { return target.IsMatch(condition); })) {
        return false;
    }
    IncreaseCount();
    return CommonUtils::Compare(compareModes, GetCount(), count);
}

std::string BaseCountableFilter::Description() const {
    throw std::logic_error("What is counted has no description: " + name);
}

bool BaseCountableFilter::IsAvatarAchievementFilter() const {
    return std::ranges::any_of(Present(targets), &BaseAchievementFilter::IsAvatarAchievementFilter);
}

Shared<Sprite> BaseCountableFilter::Icon() const {
    for (const BaseAchievementFilter& target : Present(targets)) {
        if (!target.IsAvatarAchievementFilter()) continue;
        const auto* avatar = dynamic_cast<const IAvatarFilter*>(&target);
        return avatar ? avatar->Icon() : nullptr;
    }
    return nullptr;
}

std::string BaseCountableFilter::ApplyKeywords(std::string text) const {
    for (const BaseAchievementFilter& target : Present(targets)) {
        if (const auto* keywords = dynamic_cast<const IKeywordFilter*>(&target)) {
            text = keywords->ApplyKeywords(std::move(text));
        }
    }
    return text;
}

void NoneVolatineCountableFilter::IncreaseCount() {
    ServiceRegistry::Instance().AchievementStorage().IncrementCounter(achievementId);
}

int NoneVolatineCountableFilter::GetCount() const {
    return ServiceRegistry::Instance().AchievementStorage().GetCounter(achievementId);
}

DESCRIBE(BaseCountableFilter, BASE(BaseAchievementFilter) FIELDS(count, compareModes, targets))
DESCRIBE(VolatineCountableFilter, BASE(BaseCountableFilter))
DESCRIBE(NoneVolatineCountableFilter, BASE(BaseCountableFilter))

}  // namespace game
