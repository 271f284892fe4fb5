#include "battle/stage/InGameAnimationControl.h"

#include "engine/objects/Describe.h"

namespace game {

DESCRIBE(InGameAnimationControl, BASE(Component) FIELDS(canIgnore))

}  // namespace game
