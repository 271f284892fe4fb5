#pragma once

#include "menus/looks/CharacterResourceCollectionController.h"
#include "menus/looks/CustomObjectLists.h"
#include "menus/looks/ListNoteSelect.h"
#include "menus/looks/ListSongSelectController.h"
#include "menus/looks/MapSelect.h"
#include "menus/looks/ObjectDisplayController.h"

namespace game {

// The player's look: a panel with a list for everything that can be chosen. Each of these opens it with one of them.
class SelectCharacterViewUI : public Component {
public:
    Ref<ObjectDisplayController> objectDisplayController;  // the panel
    Ref<CharacterResourceCollectionController> listBoyfriends;
    Ref<ListNoteSelect> listNotes;
    Ref<MapSelect> listMaps;
    Ref<ListSongSelectController> listSongs;
    Ref<CustomObjectListController> listHealthBars;
    Ref<TouchEffectListController> listTouchEffect;
    Ref<ComboTextListController> listComboText;

    void OpenListBoyfriends() { Open(*listBoyfriends); }
    void OpenListNotes() { Open(*listNotes); }
    void OpenListMaps() { Open(*listMaps); }
    void OpenListSongs() { Open(*listSongs); }
    void OpenListHealthBars() { Open(*listHealthBars); }
    void OpenListTouchEffect() { Open(*listTouchEffect); }
    void OpenListComboText() { Open(*listComboText); }
    void Close();  // the panel and its list, after which an advert may be due

private:
    void Open(CharacterSelect& list);
};

}  // namespace game
