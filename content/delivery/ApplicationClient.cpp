#include "content/delivery/ApplicationClient.h"

#include "engine/objects/Describe.h"

namespace game {

DESCRIBE(ApplicationClient, BASE(Component))

}  // namespace game
