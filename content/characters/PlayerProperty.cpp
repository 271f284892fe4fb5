/*
 * Describes PlayerProperty with its scale and offset, on top of Component.
 */
#include "content/characters/PlayerProperty.h"

#include "engine/objects/Describe.h"

namespace game {

DESCRIBE(PlayerProperty, BASE(Component) FIELDS(scale, offsetPosition))

}  // namespace game
