#include "battle/stage/TestMap.h"

#include "engine/objects/Describe.h"

namespace game {

void TestMap::OnCreate() {
    Instance = this;
    object().KeepAcrossScenes();
}

DESCRIBE(TestMap, BASE(Component) FIELDS(mapData))

}  // namespace game
