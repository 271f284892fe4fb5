#include "menus/looks/CustomObjectSelectCell.h"

#include "engine/objects/Describe.h"

namespace game {

DESCRIBE(CustomObjectSelectCell, BASE(CharacterSelectCell))
DESCRIBE(HealthBarSelectCell, BASE(CharacterSelectCell))
DESCRIBE(TouchEffectSelectCell, BASE(CharacterSelectCell))

}  // namespace game
