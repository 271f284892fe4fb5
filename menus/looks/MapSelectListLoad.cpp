#include "menus/looks/MapSelectListLoad.h"

#include "content/LevelController.h"
#include "engine/objects/Describe.h"
#include "menus/looks/MapSelectCell.h"

namespace game {

Routine MapSelectListLoad::LoadListRoutine() {
    AddCell(MapSelectCell::DefaultMap());
    const Shared<SongData> catalogue = LevelController::ins->songData;  // a newer one may come meanwhile
    for (const Song& song : catalogue->listSong) {
        if (song.isSelectBackground) AddCell(song);
        co_yield NextFixedStep{};
    }
    if (!BGSelect->lastCellSelected) BGSelect->OnSelectLastCell();
}

void MapSelectListLoad::AddCell(const Song& song) {
    auto& cell = *Instantiate(prefab->Root(), &object()).Get<MapSelectCell>();
    cell.SetInfo(*BGSelect, song);
    BGSelect->UpdateStateCell(cell);
}

DESCRIBE(MapSelectListLoad, BASE(Component) FIELDS(BGSelect, prefab))

}  // namespace game
