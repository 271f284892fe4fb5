#pragma once

#include <vector>

#include "engine/interface/Image.h"
#include "engine/interface/Text.h"
#include "modes/ball/SongSkylane.h"

namespace game {

// A song on the shelf, with the stars that the player has earned.
class SongHolder : public Component {
public:
    Shared<SongSkylane> song;
    Ref<Text> songName;
    std::vector<Ref<Image>> stars;  // three
    Color activeStars, inactiveStars;

    void SetSong(Shared<SongSkylane> shown);
    void UpdateInfo();
};

}  // namespace game
