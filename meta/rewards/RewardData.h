#pragma once

#include <string>
#include <vector>

#include "core/Game.h"
#include "engine/objects/Asset.h"

namespace game {

// The first six give nothing yet.
enum class RewardType {
    UNLOCK_SONG_FREE_PLAY = 0,
    UNLOCK_SONG_SKYLANE = 1,
    UNLOCK_SONG_SHOOTING_GAME = 2,
    UNLOCK_SONG_TWO_BOPSTER = 3,
    UNLOCK_SONG_CHARACTER_TEST = 4,
    UNLOCK_SONG_RANDOM_MODE = 5,
    UNLOCK_CHARACTER_BF = 6,
    UNLOCK_CHARACTER_GF = 7,
    UNLOCK_CHARACTER_OP = 8,
    UNLOCK_NOTE = 9,
    UNLOCK_BACKGROUND = 10,  // the stage of a song, for other songs
    UNLOCK_MUSIC_SONG = 11   // the music of a song, for other stages
};

// What a goal or a day's visit is rewarded with. RewardSystem hands it out. For the weeks of events, see EventReward.
class RewardData : public Asset {
public:
    std::string id;
    RewardType rewardType = RewardType::UNLOCK_SONG_FREE_PLAY;
    int num = 0;                  // so many things by chance, of those that are still locked,
    std::string specialRewardId;  // or the thing with this id, if there is one
    std::string title, description;
    std::vector<std::string> descriptions;  // by the index of the language, where the table of texts doesn't do

    std::string Description() const;  // in the player's language
};

}  // namespace game
