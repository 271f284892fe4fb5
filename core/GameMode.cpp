#include "core/GameMode.h"

#include "engine/objects/Describe.h"

namespace game {

// clang-format off
DESCRIBE_ENUM(GameMode,
    MEMBER(FreePlay, "Free Play")
    MEMBER(StoryMode, "Story Mode")
    MEMBER(EventMode, "Event")
    MEMBER(Challenge, "Challenge")
    MEMBER(SkylaneFreePlay, "Ball Hop")
    MEMBER(FreePlayShottingGame, "Beat Shooter")
    MEMBER(CharacterTest, "Voice Test")
    MEMBER(FreePlayNoteUp, "Notes Up")
    MEMBER(StoryModeNoteUp, "Notes Up Story")
    MEMBER(TwoBopster, "Two Players")
    MEMBER(Food, "Song Kitchen")
    MEMBER(CharacterTestV2, "Solo")
    MEMBER(FreePlayLandscape, "Landscape")
    MEMBER(FreePlayNoteUpLandscape, "Notes Up Landscape"))
// clang-format on
DESCRIBE_ENUM(DifficultMode, MEMBERS(easy, normal, hard, hell))
DESCRIBE_ENUM(NoteDirection, MEMBERS(UP_TO_DOWN, DOWN_TO_UP))

}  // namespace game
