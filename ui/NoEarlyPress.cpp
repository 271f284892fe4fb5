#include "ui/NoEarlyPress.h"

#include "engine/objects/Describe.h"
#include "ui/BackKey.h"

namespace game {

bool NoEarlyPress::Refuses(int finger) { return finger != BackKey::finger && early_.Include(); }

DESCRIBE(NoEarlyPress, BASE(Component))

}  // namespace game
