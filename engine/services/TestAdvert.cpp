#include "engine/services/TestAdvert.h"

#include "engine/objects/Describe.h"

namespace engine {

DESCRIBE(TestAdvert, BASE(Component) FIELDS(about, earnPart) HANDLERS(Earn, Close))

}  // namespace engine
