/*
 * Adds one cell for each stage, one per fixed step, and selects the last cell only after all of
 * them exist, unless something was selected meanwhile.
 */
#include "menus/looks/MapSelectListLoad.h"

#include "engine/objects/Describe.h"
#include "menus/looks/MapSelectCell.h"

namespace game {

Routine MapSelectListLoad::LoadListRoutine() {
    for (const Shared<Song>& song : MapSelectCell::Maps()) {
        AddCell(*song);
        co_yield NextFixedStep{};
    }
    if (!BGSelect->lastCellSelected) BGSelect->OnSelectLastCell();
}

void MapSelectListLoad::AddCell(const Song& song) {
    auto& cell = *Instantiate(prefab->Root(), &object()).Get<MapSelectCell>();
    cell.SetInfo(*BGSelect, song);
    // The list may have updated its marks before this cell existed.
    BGSelect->UpdateStateCell(cell);
}

DESCRIBE(MapSelectListLoad, BASE(Component) FIELDS(BGSelect, prefab))

}  // namespace game
