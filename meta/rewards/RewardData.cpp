#include "meta/rewards/RewardData.h"

#include "core/GameConstants.h"
#include "core/settings/SettingController.h"
#include "core/text/TextTranslator.h"
#include "engine/objects/Describe.h"

namespace game {

std::string RewardData::Description() const {
    const int language = SettingController::CurrentLanguage();
    const bool isTranslated =
        GameConstants::SETTING_LANGUAGE_ENABLE != 0 && language >= 0 && language < std::ssize(descriptions);
    return isTranslated ? descriptions[static_cast<std::size_t>(language)] : Translated(description);
}

DESCRIBE_ENUM(RewardType,
              MEMBERS(UNLOCK_SONG_FREE_PLAY, UNLOCK_SONG_SKYLANE, UNLOCK_SONG_SHOOTING_GAME, UNLOCK_SONG_TWO_BOPSTER,
                      UNLOCK_SONG_CHARACTER_TEST, UNLOCK_SONG_RANDOM_MODE, UNLOCK_CHARACTER_BF, UNLOCK_CHARACTER_GF,
                      UNLOCK_CHARACTER_OP, UNLOCK_NOTE, UNLOCK_BACKGROUND, UNLOCK_MUSIC_SONG))
DESCRIBE(RewardData, BASE(Asset) FIELDS(id, rewardType, num, specialRewardId, title, description, descriptions))

}  // namespace game
