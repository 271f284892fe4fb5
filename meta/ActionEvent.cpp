#include "meta/ActionEvent.h"

#include "engine/objects/Describe.h"

namespace game {

DESCRIBE(ActionEvent, BASE(Asset) FIELDS(eventId))

}  // namespace game
