#pragma once

#include "core/Game.h"

namespace game {

// Remote switches that show and hide things. The description of each member is its remote key.
enum class ObjectEnableKey {
    DEFAULT = 0,
    NOTE_UP_MODE = 1,
    TWO_BOPSTER_MODE = 2,
    CHALLENGE_MODE = 3,
    SKY_LANE_MODE = 4,
    SHOOTING_GAME_MODE = 5,
    CHARACTER_TEST_MODE = 6,
    LUCKY_STAR_BOOST_ITEM = 7,
    IS_CALL_API_REQUEST = 8,
    FOOD_MODE = 9,
    CHARACTER_TEST_MODE2 = 10,
    FREE_PLAY_LANDSCAPE_MODE = 11,
    CUSTOM_MAP_OR_SONG = 12,
    CUSTON_SONG_OPTION_ENABLE = 13,
    CUSTOM_HEALTH_BAR_ENABLE = 14,
    CUSTOM_TOUCH_EFFECT_ENABLE = 15,
    CUSTOM_COMBO_TEXT_ENABLE = 16,
    ADJUST_LACENTY_ENABLE = 1000,
    SETTING_LANGUAGE_ENABLE = 1001
};

}  // namespace game
