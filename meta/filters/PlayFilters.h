#pragma once

#include "meta/filters/BaseAchievementFilter.h"

// How, when and with how many fingers a song was played.
namespace game {

// Fills in "~mode~".
class GameModeFilter : public BaseAchievementFilter, public IKeywordFilter {
public:
    GameMode gameMode = GameMode::FreePlay;
    bool playedInMode = true;  // false: in any other mode

    bool IsMatch(const IFilterCondition* condition) override;
    std::string Description() const override;
    std::string ApplyKeywords(std::string text) const override;
};

class DifficultyModeFilter : public BaseAchievementFilter {
public:
    DifficultMode difficultMode = DifficultMode::easy;

    DifficultyModeFilter() = default;
    explicit DifficultyModeFilter(DifficultMode difficulty) : difficultMode(difficulty) {}

    bool IsMatch(const IFilterCondition* condition) override;
    std::string Description() const override;
};

// The player touched the notes of exactly so many lanes.
class LimitLaneFilter : public BaseAchievementFilter {
public:
    int limitLane = 0;

    bool IsMatch(const IFilterCondition* condition) override;
    std::string Description() const override;
};

// The play ended on this day, where the player is. Both hours count whole: from 18 to 20 is until 20:59. No range goes
// past midnight: use two filters in an OrFilter.
class PlayAtDayOfWeekFilter : public BaseAchievementFilter {
public:
    Weekday dayOfWeek = Weekday::Sunday;
    float fromHour = 0, toHour = 0;

    bool IsMatch(const IFilterCondition* condition) override;
    std::string Description() const override;
};

}  // namespace game
