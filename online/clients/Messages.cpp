#include "online/clients/Messages.h"

#include "engine/objects/Describe.h"

namespace game {

DESCRIBE(ExtendedRequest, FIELDS(deviceId, gamePackageId, os))
DESCRIBE(GeneralResponse, FIELDS(success))

}  // namespace game
