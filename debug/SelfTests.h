#pragma once

#include <vector>

#include "battle/stage/MapData.h"
#include "content/songs/SongData.h"

namespace game {

// Each looks through content when its scene starts, and logs what is missing or has a wrong name. Both kinds of lines
// stand in the log under these words: tools look for them.

class CharacterDataUnitTest : public Component {
public:
    std::vector<Ref<Object>> listCharacters;

    static void CheckCharacter(const Object& character);

protected:
    void OnStart() override;
};

class SongDataUnitTest : public Component {
public:
    Shared<SongData> songData;

protected:
    void OnStart() override;
};

// The music of a stage is named after it: that of "Week1_Sunrise" can be "sunrise_Inst" and "sunrise_Voices".
class MapDataUnitTest : public Component {
public:
    std::vector<Ref<MapData>> listMap;

protected:
    void OnStart() override;
};

}  // namespace game
