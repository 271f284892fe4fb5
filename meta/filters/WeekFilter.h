#pragma once

#include "content/songs/Song.h"
#include "meta/filters/BaseAchievementFilter.h"

namespace game {

// A play of a song of one week. Fills in "~singer~" and "~week~".
class WeekFilter : public BaseAchievementFilter, public IKeywordFilter, public IAvatarFilter {
public:
    int week = 0;
    std::string weekId;
    bool useWeekId = false;  // goes by weekId, else by week

    // New ones, of the weeks that open the other modes.
    static Shared<WeekFilter> ChallengeWeekFilter();
    static Shared<WeekFilter> NoteUpWeekFilter();
    static Shared<WeekFilter> SkylaneWeekFilter();
    static Shared<WeekFilter> ShootingWeekFilter();
    static Shared<WeekFilter> TwoBopsterWeekFilter();

    int Week() const;                   // -1 when no song has the weekId
    Shared<Song> GetFirstSong() const;  // nothing when the week has none

    bool IsMatch(const IFilterCondition* condition) override;
    std::string Description() const override;
    bool CanBeMet() const override { return GetFirstSong() != nullptr; }
    std::string ApplyKeywords(std::string text) const override;
    Shared<Sprite> Icon() const override;
};

}  // namespace game
