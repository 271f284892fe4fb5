#include "menus/songs/SwapCharacterSelect.h"

#include "engine/objects/Describe.h"

namespace game {

DESCRIBE(SwapCharacterSelect, BASE(Component) FIELDS(char1Image, char2Image, gSelect1, gSelect2, gLockChar2)
                                  HANDLERS(SelectChar1, SelectChar2, SwapCharacter))

}  // namespace game
