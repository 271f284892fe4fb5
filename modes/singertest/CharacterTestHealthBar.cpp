#include "modes/singertest/CharacterTestHealthBar.h"

#include "engine/objects/Describe.h"

namespace game {

DESCRIBE(CharacterTestHealthBar, BASE(HealthBar))

}  // namespace game
