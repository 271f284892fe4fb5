#include "core/GameMode.h"

#include "engine/objects/Describe.h"

namespace game {

std::string_view NameOf(GameMode mode) {
    const EnumMember* member = EnumMemberOf(typeid(GameMode), static_cast<int>(mode));
    return member ? member->name : std::string_view();
}

DESCRIBE_ENUM(GameMode, MEMBERS(FreePlay, StoryMode, EventMode, Challenge, SkylaneFreePlay, FreePlayShottingGame,
                                CharacterTest, FreePlayNoteUp, StoryModeNoteUp, TwoBopster, Food, CharacterTestV2,
                                FreePlayLandscape, FreePlayNoteUpLandscape))
DESCRIBE_ENUM(DifficultMode, MEMBERS(easy, normal, hard, hell))
DESCRIBE_ENUM(SongUnlockType, MEMBERS(ALL, BY_ADS, BY_COIN, BY_EVENT))

}  // namespace game
