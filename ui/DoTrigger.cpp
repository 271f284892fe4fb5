#include "ui/DoTrigger.h"

#include "engine/objects/Describe.h"

namespace game {

DESCRIBE(DoTrigger, BASE(Component) HANDLERS(Trigger))

}  // namespace game
