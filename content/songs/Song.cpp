#include "content/songs/Song.h"

#include "engine/objects/Describe.h"

namespace game {

DESCRIBE_ENUM(SongUnlockType, MEMBERS(ALL, BY_ADS, BY_COIN, BY_EVENT))

}  // namespace game
