#include "menus/songs/ListSongController.h"

#include "engine/objects/Describe.h"

namespace game {

int ListSongController::GetNumberOfCells(ScrollList&) { return 0; }

DESCRIBE(ListSongController, BASE(Component) FIELDS(gameMode, currentTab, searchInputField))

}  // namespace game
