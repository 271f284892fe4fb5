#include "engine/services/AdvertPage.h"

#include "engine/objects/Describe.h"

namespace engine {

DESCRIBE(AdvertPage, BASE(Component) FIELDS(about, earnPart) HANDLERS(Earn, Close))

}  // namespace engine
