#include "media/ButtonController.h"

#include "engine/objects/Describe.h"

namespace game {

DESCRIBE(ButtonController, BASE(ButtonSound))

}  // namespace game
