#include "modes/two/TwoBopsterSongUI.h"

#include "engine/objects/Describe.h"
#include "modes/two/TwoBopsterSongUIDetail.h"

namespace game {

void TwoBopsterSongUI::StartPlay(Shared<Song> chosen, Shared<WayOut>) {
    TwoBopsterSongUIDetail::ins->Show(*this, std::move(chosen));
}

DESCRIBE(TwoBopsterSongUI, BASE(SongUI))

}  // namespace game
