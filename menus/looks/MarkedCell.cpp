/*
 * Keeps three states of a cell and switches a mark for each; they are independent, so several
 * marks can show at once.
 */
#include "menus/looks/MarkedCell.h"

#include "engine/objects/Describe.h"

namespace game {

void MarkedCell::UpdateStatus(bool locked, bool selected, bool inUse) {
    isLock = locked;
    isSelect = selected;
    isInUse = inUse;
    gLock->SetActive(locked);
    gSelect->SetActive(selected);
    gInUse->SetActive(inUse);
}

DESCRIBE(MarkedCell, BASE(Component) FIELDS(gLock, gSelect, gInUse))

}  // namespace game
