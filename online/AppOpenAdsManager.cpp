#include "online/AppOpenAdsManager.h"

#include "engine/objects/Describe.h"

namespace game {

DESCRIBE(AppOpenAdsManager, BASE(Component))

}  // namespace game
