#pragma once

#include <limits>

#include "core/CommonUtils.h"
#include "meta/filters/BaseAchievementFilter.h"

namespace game {

// Compares a number of the play with a limit: "Miss < 5", and of a play "Miss < 5: 2".
class ThresholdFilter : public BaseAchievementFilter, public IResultFilter {
public:
    CompareMode compareModes = CompareMode::LESS_THAN;

    bool IsMatch(const IFilterCondition* condition) override;
    std::string Description() const override;
    bool IsBroken(const SongPlayRecord& record) const override;  // by counts, which only grow
    std::string DescribeResult(const SongPlayRecord& record) const override;
    std::string DescribeEventResult(const MatchCondition& condition) override;

protected:
    struct Figure {
        std::string_view name;  // English
        double reached = 0, limit = 0;
        std::string_view unit = {};  // told only during the play
    };
    virtual Figure Judged(const SongPlayRecord& record) const = 0;
    std::string Line(const SongPlayRecord& record, bool isMet, std::string_view unit = {}) const;
    bool Holds(const SongPlayRecord& record) const;
};

class AccuracyFilter : public ThresholdFilter {
public:
    float accuracy = 0;  // percent, with two decimals

    bool IsBroken(const SongPlayRecord& record) const override { return false; }

protected:
    Figure Judged(const SongPlayRecord& record) const override {
        return Figure("Accuracy", record.accuracy, accuracy, "%");
    }
};

class ScoreFilter : public ThresholdFilter {
public:
    int score = 0;

protected:
    Figure Judged(const SongPlayRecord& record) const override { return Figure("Score", record.score, score); }
};

class PerfectFilter : public ThresholdFilter {
public:
    int perfect = 0;

protected:
    Figure Judged(const SongPlayRecord& record) const override {
        return Figure("Perfect", record.perfectCount, perfect);
    }
};

class GoodFilter : public ThresholdFilter {
public:
    int good = 0;

protected:
    Figure Judged(const SongPlayRecord& record) const override { return Figure("Good", record.goodCount, good); }
};

class CoolFilter : public ThresholdFilter {
public:
    int cool = 0;

protected:
    Figure Judged(const SongPlayRecord& record) const override { return Figure("Cool", record.coolCount, cool); }
};

class MissFilter : public ThresholdFilter {
public:
    int totalMiss = 0;  // "no miss" is EQUALS 0

    static Shared<MissFilter> UnlimitMissFilter();  // a new one, which every play meets
    bool IsUnlimited() const { return totalMiss == std::numeric_limits<int>::max(); }
    std::string Description() const override;

protected:
    Figure Judged(const SongPlayRecord& record) const override { return Figure("Miss", record.missCount, totalMiss); }
};

}  // namespace game
