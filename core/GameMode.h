#pragma once

#include "core/Game.h"

namespace game {

// How a song can be played. The names stand in stored keys and in scene names: get them with EnumName. EnumText gives
// the name that is shown. What each mode is like stands in content/ModeTraits.h.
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

enum class NoteDirection { UP_TO_DOWN = 0, DOWN_TO_UP = 1 };

}  // namespace game
