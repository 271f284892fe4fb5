#include "meta/filters/TopPercentFilter.h"

#include "core/GameConstants.h"
#include "core/text/TextTranslator.h"
#include "engine/base/Format.h"
#include "engine/objects/Describe.h"

namespace game {
namespace {

std::string Line(float rating, bool isMet) {
    return Format("<color={0}>{1}</color>", ConditionColors[isMet], Format(Translated("{0}% of top players"), rating));
}

}  // namespace

bool TopPercentFilter::IsMatch(const IFilterCondition* condition) {
    const SongPlayRecord* record = PlayedRecord(condition);
    return record && IsReachedBy(record->topPercent) && record->gameMode() != GameMode::TwoBopster;
}

std::string TopPercentFilter::Description() const { return Format(Translated("Get into {0}% of top players"), rating); }

std::string TopPercentFilter::DescribeResult(const SongPlayRecord&) const { return Line(rating, false); }

std::string TopPercentFilter::DescribeEventResult(const MatchCondition& condition) {
    return Line(rating, IsMatch(&condition));
}

DESCRIBE(TopPercentFilter, BASE(BaseAchievementFilter) FIELDS(rating))
DESCRIBE(MaxTopPercentFilter, BASE(BaseAchievementFilter))

}  // namespace game
