/*
 * Shows the panel before it opens the list asked for, and closes the two in reverse order. Which
 * list is open is not stored.
 */
#include "menus/looks/SelectCharacterViewUI.h"

#include "engine/objects/Describe.h"

namespace game {

void SelectCharacterViewUI::Open(CharacterSelect& list) {
    objectDisplayController->Show();
    list.Open();
}

void SelectCharacterViewUI::Close() {
    // The search passes over inactive objects, so it has to run before Hide, while the open list
    // can still be found.
    if (const auto list = object().GetInChildren<CharacterSelect>()) list->Close();
    objectDisplayController->Hide();
}

DESCRIBE(SelectCharacterViewUI, BASE(Component) FIELDS(objectDisplayController, listBoyfriends, listNotes, listMaps,
                                                       listSongs, listHealthBars, listTouchEffect, listComboText)
                                    HANDLERS(OpenListBoyfriends, OpenListNotes, OpenListMaps, OpenListSongs,
                                             OpenListHealthBars, OpenListTouchEffect, OpenListComboText, Close))

}  // namespace game
