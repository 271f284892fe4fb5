#include "ui/PlatformComponents.h"

#include "engine/objects/Describe.h"

namespace game {

DESCRIBE(AudioSessionSetter, BASE(Component))
DESCRIBE(AppTrackingController, BASE(Component) HANDLERS(StartTracking))

}  // namespace game
