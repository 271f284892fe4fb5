#include "meta/rewards/RewardData.h"

#include "core/text/TextTranslator.h"
#include "engine/objects/Describe.h"

namespace game {

std::string RewardData::Description() const { return Translated(description, descriptions); }

DESCRIBE_ENUM(RewardType,
              MEMBERS(UNLOCK_SONG_FREE_PLAY, UNLOCK_SONG_SKYLANE, UNLOCK_SONG_SHOOTING_GAME, UNLOCK_SONG_TWO_BOPSTER,
                      UNLOCK_SONG_CHARACTER_TEST, UNLOCK_SONG_RANDOM_MODE, UNLOCK_CHARACTER_BF, UNLOCK_CHARACTER_GF,
                      UNLOCK_CHARACTER_OP, UNLOCK_NOTE, UNLOCK_BACKGROUND, UNLOCK_MUSIC_SONG))
DESCRIBE(RewardData, BASE(Asset) FIELDS(id, rewardType, num, specialRewardId, title, description, descriptions))

}  // namespace game
