#include "menus/weeks/WeekProgressionUI.h"

#include "engine/objects/Describe.h"

namespace game {

void WeekProgressionUI::OnEnable() {}

DESCRIBE(WeekProgressionUI, BASE(Component) FIELDS(weekContainer, scrollRect))

}  // namespace game
