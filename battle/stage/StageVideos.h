#pragma once

#include "battle/music/YoutubeVideoPlayer.h"
#include "battle/stage/MapData.h"

namespace game {

Routine PreloadVideo(Ref<YoutubeVideoPlayer> video);  // until it can be played, or won't come

// Those that decorate the stage, one at a time and unseen, so that its events can show them at once.
Routine PreloadVideosOf(const MapData& stage);

}  // namespace game
