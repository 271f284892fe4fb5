#include "ui/HideOnDisable.h"

#include "engine/objects/Describe.h"

namespace game {

void HideOnDisable::OnDisable() { object().SetActive(false); }

DESCRIBE(HideOnDisable, BASE(Component))

}  // namespace game
