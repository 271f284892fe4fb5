#include "meta/filters/StoryModeWeekFilter.h"

#include <algorithm>

#include "content/LevelController.h"
#include "content/profile/AchievementProgressStore.h"
#include "content/profile/ServiceRegistry.h"
#include "core/text/TextTranslator.h"
#include "engine/base/Format.h"
#include "engine/objects/Describe.h"

namespace game {
namespace {

Shared<StoryModeWeekFilter> Clearing(Shared<WeekFilter> week) {
    auto filter = std::make_shared<StoryModeWeekFilter>();
    filter->weekFilter = std::move(week);
    filter->missFilter = MissFilter::UnlimitMissFilter();
    return filter;
}

}  // namespace

Shared<StoryModeWeekFilter> StoryModeWeekFilter::UnlockChallengeModeFilter() {
    return Clearing(WeekFilter::ChallengeWeekFilter());
}
Shared<StoryModeWeekFilter> StoryModeWeekFilter::UnlockNoteUpModeFilter() {
    return Clearing(WeekFilter::NoteUpWeekFilter());
}
Shared<StoryModeWeekFilter> StoryModeWeekFilter::UnlockSkylaneModeFilter() {
    return Clearing(WeekFilter::SkylaneWeekFilter());
}
Shared<StoryModeWeekFilter> StoryModeWeekFilter::UnlockShottingModeFilter() {
    return Clearing(WeekFilter::ShootingWeekFilter());
}
Shared<StoryModeWeekFilter> StoryModeWeekFilter::UnlockTwoBopsterFilter() {
    return Clearing(WeekFilter::TwoBopsterWeekFilter());
}

bool StoryModeWeekFilter::IsMatch(const IFilterCondition* condition) {
    const SongPlayRecord* record = PlayedRecord(condition);
    if (!record || !weekFilter || !missFilter) return false;
    if (record->gameMode() != GameMode::StoryMode || record->isTryWeek) return false;
    if (!weekFilter->IsMatch(condition)) return false;
    if (missFilter->IsUnlimited()) return record->isClearWeek;  // whatever other filters note of this week

    IAchievementProgressStore& store = ServiceRegistry::Instance().AchievementStorage();
    if (!missFilter->IsMatch(condition)) {
        store.RemoveNoMissedSong(achievementId, record->week, record->songId);
        return false;
    }
    // Among them may be songs of a week that had this number before weeks changed their order.
    const auto noMissed = store.AddNoMissedSong(achievementId, record->week, record->songId);
    const auto isNoMissed = [&](const Shared<Song>& song) { return std::ranges::count(noMissed, song->id) > 0; };
    return record->isClearWeek && std::ranges::all_of(LevelController::ins->GetWeekSong(record->week), isNoMissed);
}

std::string StoryModeWeekFilter::Description() const {
    return weekFilter ? Format(Translated("{0} and unlock it in the Story Mode"), weekFilter->Description()) : "";
}

std::string StoryModeWeekFilter::ApplyKeywords(std::string text) const {
    return weekFilter ? weekFilter->ApplyKeywords(std::move(text)) : text;
}

Shared<Sprite> StoryModeWeekFilter::Icon() const { return weekFilter ? weekFilter->Icon() : nullptr; }

DESCRIBE(StoryModeWeekFilter, BASE(BaseAchievementFilter) FIELDS(weekFilter, missFilter))

}  // namespace game
