#include "core/GameMode.h"

#include "engine/objects/Describe.h"

namespace game {

DESCRIBE_ENUM(GameMode, MEMBERS(FreePlay, StoryMode, EventMode, Challenge, SkylaneFreePlay, FreePlayShottingGame,
                                CharacterTest, FreePlayNoteUp, StoryModeNoteUp, TwoBopster, Food, CharacterTestV2,
                                FreePlayLandscape, FreePlayNoteUpLandscape))
DESCRIBE_ENUM(DifficultMode, MEMBERS(easy, normal, hard, hell))

}  // namespace game
