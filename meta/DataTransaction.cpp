#include "meta/DataTransaction.h"

#include "engine/objects/Describe.h"

namespace game {

DESCRIBE(DataTransaction, BASE(Component))

}  // namespace game
