/*
 * Describes CharacterDialog with its one field on top of Component.
 */
#include "content/characters/CharacterDialog.h"

#include "engine/objects/Describe.h"

namespace game {

DESCRIBE(CharacterDialog, BASE(Component) FIELDS(dialogue_pos))

}  // namespace game
