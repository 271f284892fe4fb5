#include "engine/interface/ClipArea.h"

#include "engine/objects/Describe.h"

namespace engine {

DESCRIBE(ClipArea, BASE(Component))

}  // namespace engine
