#include "ui/TabController.h"

#include "engine/objects/Describe.h"

namespace game {

void TabHeader::OnStart() { controller = object().GetInParents<TabController>(); }

DESCRIBE(TabHeader, BASE(Component) FIELDS(listObjActive, objInActive, text))
DESCRIBE(TabController, BASE(Component))

}  // namespace game
