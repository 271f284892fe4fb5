#include "meta/filters/ThresholdFilters.h"

#include "core/GameConstants.h"
#include "core/text/StringUtil.h"
#include "core/text/TextTranslator.h"
#include "engine/base/Format.h"
#include "engine/objects/Describe.h"

namespace game {
namespace {

std::string Number(double value) { return StringUtil::FormatNumber(value, "0.##"); }

}  // namespace

bool ThresholdFilter::IsMatch(const IFilterCondition* condition) {
    const SongPlayRecord* record = PlayedRecord(condition);
    return record && Holds(*record);
}

std::string ThresholdFilter::Description() const {
    const Figure figure = Judged(SongPlayRecord());
    return Format("{0} {1} {2}", Translated(figure.name), CommonUtils::CompareModeText(compareModes, UNMET_COLOR),
                  Number(figure.limit));
}

bool ThresholdFilter::IsBroken(const SongPlayRecord& record) const {
    const Figure figure = Judged(record);
    switch (compareModes) {
        case CompareMode::LESS_THAN:
            return figure.reached >= figure.limit;
        case CompareMode::EQUALS:
            return figure.reached > figure.limit;
        case CompareMode::MORE_THAN:
            return false;
    }
    return false;
}

std::string ThresholdFilter::DescribeResult(const SongPlayRecord& record) const {
    return Line(record, Holds(record), Judged(record).unit);
}

std::string ThresholdFilter::DescribeEventResult(const MatchCondition& condition) {
    return Line(*condition.matchRecorder, IsMatch(&condition));
}

std::string ThresholdFilter::Line(const SongPlayRecord& record, bool isMet, std::string_view unit) const {
    const Figure figure = Judged(record);
    return Format("<color={0}>{1} {2} {3}{5}: {4}{5}</color>", ConditionColors[isMet], Translated(figure.name),
                  CommonUtils::CompareModeText(compareModes), Number(figure.limit), Number(figure.reached), unit);
}

bool ThresholdFilter::Holds(const SongPlayRecord& record) const {
    const Figure figure = Judged(record);
    return CommonUtils::Compare(compareModes, figure.reached, figure.limit);
}

Shared<MissFilter> MissFilter::UnlimitMissFilter() {
    auto filter = std::make_shared<MissFilter>();
    filter->totalMiss = std::numeric_limits<int>::max();
    return filter;
}

std::string MissFilter::Description() const {
    return totalMiss < 1 ? Translated("No miss") : ThresholdFilter::Description();
}

DESCRIBE(ThresholdFilter, BASE(BaseAchievementFilter) FIELDS(compareModes))
DESCRIBE(AccuracyFilter, BASE(ThresholdFilter) FIELDS(accuracy))
DESCRIBE(ScoreFilter, BASE(ThresholdFilter) FIELDS(score))
DESCRIBE(PerfectFilter, BASE(ThresholdFilter) FIELDS(perfect))
DESCRIBE(GoodFilter, BASE(ThresholdFilter) FIELDS(good))
DESCRIBE(CoolFilter, BASE(ThresholdFilter) FIELDS(cool))
DESCRIBE(MissFilter, BASE(ThresholdFilter) FIELDS(totalMiss))

}  // namespace game
