#include "meta/filters/BaseAchievementFilter.h"

#include "engine/objects/Describe.h"

namespace game {

const SongPlayRecord* PlayedRecord(const IFilterCondition* condition) {
    const auto* match = dynamic_cast<const MatchCondition*>(condition);
    return match ? match->matchRecorder.get() : nullptr;
}

DESCRIBE(BaseAchievementFilter, BASE(Asset))

}  // namespace game
