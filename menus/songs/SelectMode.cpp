#include "menus/songs/SelectMode.h"

#include "engine/objects/Describe.h"

namespace game {

void SelectMode::OnStart() {}

DESCRIBE(SelectMode, BASE(Component) FIELDS(listDifficultMode) HANDLERS(NextMode, PreviousMode, OnClickCurrentMode))

}  // namespace game
