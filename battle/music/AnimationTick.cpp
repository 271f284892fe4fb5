/*
 * Describes AnimationTick to the engine, adding no fields to AnimationTrigger.
 */
#include "battle/music/AnimationTick.h"

#include "engine/objects/Describe.h"

namespace game {

DESCRIBE(AnimationTick, BASE(AnimationTrigger))

}  // namespace game
