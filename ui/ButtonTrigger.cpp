/*
 * Asks Input about one key in every frame and fires the whole list on a yes.
 */
#include "ui/ButtonTrigger.h"

#include "engine/input/Input.h"
#include "engine/objects/Describe.h"

namespace game {

void ButtonTrigger::OnFrame() {
    if (Input::IsKeyDown(key)) TriggerAll(listTrigger);
}

DESCRIBE(ButtonTrigger, BASE(Component) FIELDS(listTrigger, key))

}  // namespace game
