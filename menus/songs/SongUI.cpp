#include "menus/songs/SongUI.h"

#include "engine/objects/Describe.h"

namespace game {

void SongUI::SetInfo(std::string, Shared<Song>, int, int, bool, bool, int, ListSongController*) {}

DESCRIBE(DownloadButtonUI, BASE(Component) FIELDS(iconLoading))
DESCRIBE(SongUI, BASE(CellView) FIELDS(gameMode))

}  // namespace game
