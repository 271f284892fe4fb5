#include "meta/filters/BaseTargetsFilter.h"

#include <algorithm>

#include "engine/objects/Describe.h"
#include "meta/Present.h"

namespace game {

bool BaseTargetsFilter::CanBeMet() const {
    return std::ranges::all_of(Present(targets), &BaseAchievementFilter::CanBeMet);
}

bool BaseTargetsFilter::IsAvatarAchievementFilter() const {
    return std::ranges::any_of(Present(targets), &BaseAchievementFilter::IsAvatarAchievementFilter);
}

std::string BaseTargetsFilter::ApplyKeywords(std::string text) const {
    for (const IKeywordFilter& target : PresentAs<IKeywordFilter>(targets)) {
        text = target.ApplyKeywords(std::move(text));
    }
    return text;
}

Shared<Sprite> BaseTargetsFilter::Icon() const {
    for (const BaseAchievementFilter& target : Present(targets)) {
        if (!target.IsAvatarAchievementFilter()) continue;
        const auto* avatar = dynamic_cast<const IAvatarFilter*>(&target);
        return avatar ? avatar->Icon() : nullptr;
    }
    return nullptr;
}

DESCRIBE(BaseTargetsFilter, BASE(BaseAchievementFilter) FIELDS(targets))

}  // namespace game
