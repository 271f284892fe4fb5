#pragma once

#include "menus/songs/FreePlayTabHeader.h"
#include "menus/songs/ListSongController.h"

namespace game {

// The tabs over the song list: all songs, new ones if there are any, favourites, and each week. The list must not stand
// below it, since the favourite stars of its rows are tabs, too.
class FreePlayTabHeaderController : public TabController {
public:
    Shared<Template> tabAllPrefab, tabNewPrefab, tabFavoritePrefab, tabHeaderPrefab;  // with a FreePlayTabHeader each
    Ref<ListSongController> listSongController;

    void Select(int list);  // without loading it

protected:
    void OnStart() override;

private:
    FreePlayTabHeader& Add(const Shared<Template>& look, int list);
};

}  // namespace game
