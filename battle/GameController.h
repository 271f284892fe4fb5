#pragma once

#include "battle/hud/HealthBar.h"
#include "battle/music/BPMTick.h"
#include "content/UpperRooms.h"
#include "screens/SceneController.h"

namespace game {

namespace ZRB {
struct NoteEventItem;
}
class MapData;

// Runs the play of a song. So far only what charts, stages and their events ask of it.
class GameController : public SceneController, public IRunningGame {
public:
    static inline Ref<GameController> THIS;  // there while a song is played

    Ref<MapData> mapData;
    Ref<HealthBar> healthBar;
    Ref<BPMTick> musicController;

    virtual float GetAccuracy() const = 0;  // percent
    virtual void HandleEvent(ZRB::NoteEventItem& item) = 0;
};

}  // namespace game
