#pragma once

#include "content/songs/SongLists.h"
#include "menus/looks/CharacterSelectCell.h"

namespace game {

// A stage, which is known by the song that is sung on it.
class MapSelectCell : public CharacterSelectCell {
public:
    static Song DefaultMap();  // stands for the own stage of each song
    static SongList Maps();    // that can be chosen, with that one before them

    void SetInfo(CharacterSelect& list, const Song& song);
};

}  // namespace game
