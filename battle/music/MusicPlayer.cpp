#include "battle/music/MusicPlayer.h"

#include "engine/objects/Describe.h"

namespace game {

void MusicPlayer::LoadSongAudio(Shared<Song> played, Ref<MapData> stage) { song = std::move(played); }

DESCRIBE(MusicPlayer, BASE(Component))

}  // namespace game
