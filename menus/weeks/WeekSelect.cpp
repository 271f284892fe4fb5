#include "menus/weeks/WeekSelect.h"

#include "engine/objects/Describe.h"

namespace game {

void WeekSelect::OnCreate() { ins = this; }

DESCRIBE(WeekSelectItem, BASE(Component) FIELDS(listTrack, character, opponent))
DESCRIBE(WeekSelect, BASE(Component) HANDLERS(NextWeek, PrevWeek))

}  // namespace game
