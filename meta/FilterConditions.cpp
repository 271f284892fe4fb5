#include "meta/FilterConditions.h"

#include "meta/SongPlayRecord.h"

namespace game {

Shared<PlayProgressCondition> PlayProgressCondition::CreateEmpty() {
    return std::make_shared<PlayProgressCondition>(std::make_shared<SongPlayRecord>());
}

}  // namespace game
