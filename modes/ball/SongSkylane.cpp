#include "modes/ball/SongSkylane.h"

#include "engine/objects/Describe.h"
#include "engine/storage/Preferences.h"

namespace game {

void SongSkylane::LoadStars() { stars = Preferences::GetInt(name + "Stars"); }

DESCRIBE(SongSkylane, BASE(Asset) FIELDS(song, BPM))

}  // namespace game
