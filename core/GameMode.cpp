#include "core/GameMode.h"

#include "engine/objects/Describe.h"

namespace game {

// clang-format off
DESCRIBE_ENUM(GameMode,
    MEMBER(FreePlay, "Free Play")
    MEMBER(StoryMode, "Story")
    MEMBER(EventMode, "Event")
    MEMBER(Challenge, "Challenge")
    MEMBER(SkylaneFreePlay, "Skylane")
    MEMBER(FreePlayShottingGame, "Shooting")
    MEMBER(CharacterTest, "Character Test")
    MEMBER(FreePlayNoteUp, "Note Up")
    MEMBER(StoryModeNoteUp, "Note Up Story")
    MEMBER(TwoBopster, "Two Player")
    MEMBER(Food, "Food")
    MEMBER(CharacterTestV2, "Character Test 2")
    MEMBER(FreePlayLandscape, "Landscape")
    MEMBER(FreePlayNoteUpLandscape, "Note Up Landscape"))
// clang-format on
DESCRIBE_ENUM(DifficultMode, MEMBERS(easy, normal, hard, hell))
DESCRIBE_ENUM(NoteDirection, MEMBERS(UP_TO_DOWN, DOWN_TO_UP))

}  // namespace game
