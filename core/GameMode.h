#pragma once

#include "core/Game.h"

namespace game {

// How a song can be played. The names stand in stored keys and in scene names: get them with EnumName.
enum class GameMode {
    FreePlay = 0,
    StoryMode = 1,
    EventMode = 2,
    Challenge = 3,
    SkylaneFreePlay = 4,
    FreePlayShottingGame = 5,
    CharacterTest = 6,
    FreePlayNoteUp = 7,
    StoryModeNoteUp = 8,
    TwoBopster = 9,
    Food = 10,
    CharacterTestV2 = 11,
    FreePlayLandscape = 12,
    FreePlayNoteUpLandscape = 13
};

enum class DifficultMode { easy = 0, normal = 1, hard = 2, hell = 3 };

// How a locked song is opened.
enum class SongUnlockType { ALL = 0, BY_ADS = 1, BY_COIN = 2, BY_EVENT = 3 };

}  // namespace game
