#pragma once

#include "content/songs/Song.h"
#include "engine/storage/Template.h"
#include "menus/looks/CharacterSelect.h"

namespace game {

// Fills a list with stages little by little, so that a long one opens without a pause: on the parent of its cells.
class MapSelectListLoad : public Component {
public:
    Ref<CharacterSelect> BGSelect;
    Shared<Template> prefab;  // of a cell

protected:
    void OnStart() override { StartRoutine(LoadListRoutine()); }

private:
    Routine LoadListRoutine();
    void AddCell(const Song& song);
};

}  // namespace game
