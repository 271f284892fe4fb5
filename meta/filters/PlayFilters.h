#pragma once

#include "meta/filters/BaseAchievementFilter.h"

// How and when a song was played.
namespace game {

// A play in one mode, or in any other one. Fills in "~mode~".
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
    static auto Easy() { return std::make_shared<DifficultyModeFilter>(DifficultMode::easy); }
    static auto Normal() { return std::make_shared<DifficultyModeFilter>(DifficultMode::normal); }
    static auto Hard() { return std::make_shared<DifficultyModeFilter>(DifficultMode::hard); }
    static auto Hell() { return std::make_shared<DifficultyModeFilter>(DifficultMode::hell); }

    bool IsMatch(const IFilterCondition* condition) override;
    std::string Description() const override;
};

// The player touched exactly so many lanes. The ball touches none.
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
