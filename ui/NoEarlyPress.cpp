#include "ui/NoEarlyPress.h"

#include "engine/objects/Describe.h"
#include "ui/BackKey.h"

namespace game {

bool NoEarlyPress::Refuses(int finger) { return finger != BackKey::finger && early_.Include(moment, rhythm); }

DESCRIBE(NoEarlyPress, BASE(Component) FIELDS(moment, rhythm))

}  // namespace game
