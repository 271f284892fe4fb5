#include "meta/filters/WeekFilter.h"

#include "content/LevelController.h"
#include "core/GameConstants.h"
#include "core/text/TextTranslator.h"
#include "engine/base/Format.h"
#include "engine/base/Text.h"
#include "engine/objects/Describe.h"

namespace game {
namespace {

Shared<WeekFilter> UnlockWeek(int week) {
    auto filter = std::make_shared<WeekFilter>();
    filter->week = LevelController::ins->GetStoryWeek(week);
    return filter;
}

}  // namespace

Shared<WeekFilter> WeekFilter::ChallengeWeekFilter() { return UnlockWeek(GameConstants::CHALLENGE_UNLOCK_WEEK); }
Shared<WeekFilter> WeekFilter::NoteUpWeekFilter() { return UnlockWeek(GameConstants::NOTE_UP_UNLOCK_WEEK); }
Shared<WeekFilter> WeekFilter::SkylaneWeekFilter() { return UnlockWeek(GameConstants::SKYLANE_UNLOCK_WEEK); }
Shared<WeekFilter> WeekFilter::ShootingWeekFilter() { return UnlockWeek(GameConstants::SHOOTING_UNLOCK_WEEK); }
Shared<WeekFilter> WeekFilter::TwoBopsterWeekFilter() { return UnlockWeek(GameConstants::TWO_PLAYER_UNLOCK_WEEK); }

int WeekFilter::Week() const {
    if (!useWeekId) return week;
    const Shared<Song> song = GetFirstSong();
    return song ? song->week : -1;
}

Shared<Song> WeekFilter::GetFirstSong() const {
    const LevelController& level = *LevelController::ins;
    for (const SongList* songs : {&level.listSong, &level.allSongs}) {  // some modes have lists without it
        const int first =
            useWeekId ? IndexOfSong(*songs, weekId, &Song::weekId) : IndexOfSong(*songs, week, &Song::week);
        if (first >= 0) return (*songs)[static_cast<std::size_t>(first)];
    }
    return nullptr;
}

bool WeekFilter::IsMatch(const IFilterCondition* condition) {
    const SongPlayRecord* record = PlayedRecord(condition);
    return record && (useWeekId ? record->weekId == weekId : record->week == week);
}

std::string WeekFilter::Description() const {
    return Format(Translated("Play at {0} week"), useWeekId ? weekId : FormatValue(week).Text());
}

std::string WeekFilter::ApplyKeywords(std::string text) const {
    const Shared<Song> song = GetFirstSong();
    text = Replaced(text, "~singer~", song ? song->singer : "");
    return Replaced(text, "~week~", song ? FormatValue(song->week).Text() : "");
}

Shared<Sprite> WeekFilter::Icon() const {
    const Shared<Song> song = GetFirstSong();
    return song ? song->opCharacterIcon : nullptr;
}

DESCRIBE(WeekFilter, BASE(BaseAchievementFilter) FIELDS(week, weekId, useWeekId))

}  // namespace game
