#include "meta/filters/PlayFilters.h"

#include "core/CommonUtils.h"
#include "core/GameConstants.h"
#include "core/text/TextTranslator.h"
#include "engine/base/Format.h"
#include "engine/base/Text.h"
#include "engine/objects/Describe.h"

namespace game {

bool GameModeFilter::IsMatch(const IFilterCondition* condition) {
    const SongPlayRecord* record = PlayedRecord(condition);
    return record && (record->gameMode() == gameMode) == playedInMode;
}

std::string GameModeFilter::Description() const {
    return Format(Translated("Finish song in <color=#00FF00>{0}</color> mode"),
                  Translated(CommonUtils::EnumDescription(gameMode)));
}

std::string GameModeFilter::ApplyKeywords(std::string text) const {
    return Replaced(text, "~mode~",
                    Format("<color={0}>{1}</color>", MET_COLOR, Translated(CommonUtils::EnumDescription(gameMode))));
}

bool DifficultyModeFilter::IsMatch(const IFilterCondition* condition) {
    const SongPlayRecord* record = PlayedRecord(condition);
    return record && record->difficulty == difficultMode;
}

std::string DifficultyModeFilter::Description() const {
    return Format(Translated("Play in {0} mode"), Translated(EnumName(difficultMode)));
}

bool LimitLaneFilter::IsMatch(const IFilterCondition* condition) {
    const SongPlayRecord* record = PlayedRecord(condition);
    return record && record->PressedLaneCount() == limitLane;
}

std::string LimitLaneFilter::Description() const { return Format(Translated("Only press on {0} lanes"), limitLane); }

bool PlayAtDayOfWeekFilter::IsMatch(const IFilterCondition* condition) {
    const SongPlayRecord* record = PlayedRecord(condition);
    if (!record || record->date.DayOfWeek() != dayOfWeek) return false;
    const auto hour = static_cast<float>(record->date.hour);
    return fromHour <= hour && hour <= toHour;
}

std::string PlayAtDayOfWeekFilter::Description() const {
    return Format(Translated("Playing from {0} to {1} on {2}"), fromHour, toHour, Translated(EnumName(dayOfWeek)));
}

DESCRIBE(GameModeFilter, BASE(BaseAchievementFilter) FIELDS(gameMode, playedInMode))
DESCRIBE(DifficultyModeFilter, BASE(BaseAchievementFilter) FIELDS(difficultMode))
DESCRIBE(LimitLaneFilter, BASE(BaseAchievementFilter) FIELDS(limitLane))
DESCRIBE(PlayAtDayOfWeekFilter, BASE(BaseAchievementFilter) FIELDS(dayOfWeek, fromHour, toHour))

}  // namespace game
