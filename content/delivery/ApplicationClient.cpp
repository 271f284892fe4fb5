#include "content/delivery/ApplicationClient.h"

#include "core/GameConstants.h"
#include "engine/objects/Describe.h"

namespace game {

bool ApplicationClient::SendsMessages() { return GameConstants::IS_CALL_API_REQUEST > 0; }

DESCRIBE(ApplicationClient, BASE(Component))

}  // namespace game
