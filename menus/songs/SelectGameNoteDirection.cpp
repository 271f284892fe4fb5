#include "menus/songs/SelectGameNoteDirection.h"

#include "engine/objects/Describe.h"

namespace game {

DESCRIBE(SelectGameNoteDirection, BASE(Component) FIELDS(noteDirection, tabNoteUp, tabNoteDown, iconNoteUpLock)
                                      HANDLERS(SelectGameNoteDown, SelectGameNoteUp, SwapGameNote))

}  // namespace game
