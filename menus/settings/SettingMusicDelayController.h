#pragma once

#include "battle/music/MusicPlayer.h"

namespace game {

// The screen on which players tap to a song, to find out by how much their sound is late.
class SettingMusicDelayController : public Component {
public:
    Ref<MusicPlayer> musicPlayer;
    float offsetTime = 0;     // milliseconds
    float timeMoving = 0;     // seconds that a note is on its way
    float timeLineSpeed = 0;  // units a second
};

}  // namespace game
