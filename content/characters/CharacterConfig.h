#pragma once

#include <string>
#include <vector>

#include "core/Game.h"
#include "engine/draw/Sprite.h"
#include "engine/sound/AudioClip.h"

namespace game {

// What a character's voices are shifted by in one song. PianoSoundController takes four keys, one for each lane.
struct CharacterSongData {
    std::string songId;
    std::vector<int> instOffsets;
};

// A character whose voice can be tried: it sings the notes that the player hits.
struct CharacterData {
    std::string characterID;  // of its unlocks
    Shared<Sprite> characterIcon;
    std::vector<Shared<AudioClip>> voices;       // by lane; where there is none, an instrument plays
    std::vector<int> commonInstOffsets;          // the keys that sound as recorded,
    std::vector<CharacterSongData> instOffsets;  // and those of songs that have their own
    std::vector<std::string> songIds;  // what it sings; who has the character from the start, has the first one, too

    const std::vector<int>& GetInstOffsets(std::string_view songId) const;
    std::string ScoreKey(std::string_view songId) const;  // each has its own best scores
};

// All of them, in the order in which they are shown.
class CharacterConfig : public Asset {
public:
    std::vector<CharacterData> characterData;

    static CharacterData Chosen();  // LevelController::currentCharacterIndex
};

}  // namespace game
