#include "meta/achievements/BaseAchievement.h"

#include <algorithm>
#include <stdexcept>

#include "content/profile/AchievementProgressStore.h"
#include "content/profile/ServiceRegistry.h"
#include "core/text/TextTranslator.h"
#include "engine/objects/Describe.h"
#include "engine/storage/Resources.h"
#include "meta/Present.h"
#include "meta/filters/BaseTargetsFilter.h"

namespace game {

Shared<Sprite> BaseAchievement::Icon() const { return icon.empty() ? nullptr : Resources::Load<Sprite>(icon); }

Shared<Sprite> BaseAchievement::SecondaryIcon() const {
    if (!UseAvatarAchievementFilter()) {
        throw std::logic_error("Achievement " + id + " doesn't have any avatar achievement filter");
    }
    const BaseAchievementFilter* filter = AvatarFilter();
    if (const auto* avatar = dynamic_cast<const IAvatarFilter*>(filter)) return avatar->Icon();
    if (const auto* joined = dynamic_cast<const BaseTargetsFilter*>(filter)) return joined->Icon();
    return nullptr;
}

std::string BaseAchievement::Title() const { return WithKeywords(Translated(title)); }
std::string BaseAchievement::Content() const { return WithKeywords(Translated(content, contents)); }

bool BaseAchievement::Collected() const { return ServiceRegistry::Instance().AchievementStorage().IsCollected(id); }

AchievementProgress BaseAchievement::Progress() const {
    AchievementProgress sum;
    for (BaseAchievementFilter& filter : Present(filters)) {
        filter.achievementId = id;
        const AchievementProgress progress = filter.Progress();
        sum.Current += progress.Current;
        sum.Target += progress.Target;
    }
    return sum;
}

bool BaseAchievement::CanBeReached() const {
    return std::ranges::all_of(Present(filters), &BaseAchievementFilter::CanBeMet);
}

bool BaseAchievement::UseAvatarAchievementFilter() const { return usedSongOrWeekSprite && AvatarFilter(); }

std::vector<const IKeywordFilter*> BaseAchievement::KeyworkFilters() const {
    std::vector<const IKeywordFilter*> found;
    for (const IKeywordFilter& filter : PresentAs<IKeywordFilter>(filters)) found.push_back(&filter);
    return found;
}

bool BaseAchievement::MeetsFilters(const IGameActivity& activity) {
    bool isMet = true;
    for (BaseAchievementFilter& filter : Present(filters)) {
        filter.achievementId = id;
        isMet &= filter.IsMatch(activity.GetCondition().get());
    }
    return isMet;
}

bool BaseAchievement::Reach(const IGameActivity& activity) {
    if (!MeetsFilters(activity)) return false;
    ServiceRegistry::Instance().AchievementStorage().SetCollected(id);
    return true;
}

std::string BaseAchievement::WithKeywords(std::string text) const {
    for (const IKeywordFilter* filter : KeyworkFilters()) text = filter->ApplyKeywords(std::move(text));
    return text;
}

const BaseAchievementFilter* BaseAchievement::AvatarFilter() const {
    for (const BaseAchievementFilter& filter : Present(filters)) {
        if (filter.IsAvatarAchievementFilter()) return &filter;
    }
    return nullptr;
}

DESCRIBE(BaseAchievement,
         BASE(Asset) FIELDS(id, icon, rewards, usedSongOrWeekSprite, title, content, contents, filters))

}  // namespace game
