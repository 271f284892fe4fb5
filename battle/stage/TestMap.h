#pragma once

#include "battle/stage/MapData.h"

namespace game {

// A stage that its maker tries out: from then on, every song is played on it.
class TestMap : public Component {
public:
    static inline Ref<TestMap> Instance;  // the newest

    Ref<MapData> mapData;  // in the scene, or on the root of a template

protected:
    void OnCreate() override;
};

}  // namespace game
