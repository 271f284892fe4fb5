#pragma once

#include "meta/filters/ThresholdFilters.h"
#include "meta/filters/WeekFilter.h"

namespace game {

// A week of the story is cleared, and the last play of each of its songs there has kept a limit of misses. Which songs
// have is stored by week: filters with different limits for one week undo what the other has noted. One without a limit
// stores nothing.
class StoryModeWeekFilter : public BaseAchievementFilter, public IKeywordFilter, public IAvatarFilter {
public:
    Shared<WeekFilter> weekFilter;  // without both, nothing matches
    Shared<MissFilter> missFilter;

    // New ones, of the weeks that open the other modes, however many notes are missed.
    static Shared<StoryModeWeekFilter> UnlockChallengeModeFilter();
    static Shared<StoryModeWeekFilter> UnlockNoteUpModeFilter();
    static Shared<StoryModeWeekFilter> UnlockSkylaneModeFilter();
    static Shared<StoryModeWeekFilter> UnlockShottingModeFilter();
    static Shared<StoryModeWeekFilter> UnlockTwoBopsterFilter();

    bool IsMatch(const IFilterCondition* condition) override;  // notes the song
    std::string Description() const override;
    bool CanBeMet() const override { return weekFilter && weekFilter->CanBeMet(); }
    std::string ApplyKeywords(std::string text) const override;
    Shared<Sprite> Icon() const override;
};

}  // namespace game
