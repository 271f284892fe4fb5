#include "battle/stage/TimingMap.h"

#include "engine/objects/Describe.h"

namespace game {

DESCRIBE(TimingMap, FIELDS(time, mapId, map))

}  // namespace game
