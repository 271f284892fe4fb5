#include "core/pool/PoolItemComponent.h"

#include "engine/objects/Describe.h"

namespace game {

DESCRIBE(PoolItemComponent, BASE(Component))

}  // namespace game
