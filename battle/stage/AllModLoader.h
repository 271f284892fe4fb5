#pragma once

#include <vector>

#include "battle/stage/TimingMap.h"
#include "engine/objects/Component.h"

namespace game {

// Takes a song from stage to stage, as its music comes to their times. It belongs to the stage that has the song:
//
//     <MapData musicInst="…" myPlayer="Mika" opPlayer="Rook" girlFriendPlayer="Hall/Sol" allModLoader="."/>
//     <AllModLoader><listMapId><item map="Hall"/><item time="38.7" mapId="lift/Garden"/></listMapId></AllModLoader>
//
// That one stays, with all that it shows itself, and the others stand in it, one at a time. Each has a MapData of its
// own, of which only who sings, the texts, the splashes and the animation of a lost song count. Singers whom the next
// stage has no other for go on.
class AllModLoader : public Component {
public:
    std::vector<TimingMap> listMapId;  // in their order; the first one is there from the start
    int mapPoolSize = 5;               // how many are kept ready, that on show included

    bool isLoadMapDone = false;  // those that have to be ready are
    int currentMapIndex = 0;
    bool isSwitchingMap = false;

    void SetCurrentMap();  // shows it, and lets the play use it
    TimingMap& GetCurrentMap() { return listMapId[static_cast<std::size_t>(currentMapIndex)]; }
    TimingMap* GetNextMap();  // null at the last one

protected:
    void OnStart() override;
    void OnFrame() override;
    void OnDisable() override { Uncover(); }  // another stage was chosen, or the play is left
    void OnDestroy() override;

private:
    void StartLoad(bool showLoading);
    Routine LoadMapPool(bool showLoading);
    Routine SwitchToNextMap();
    void Uncover();

    int settled_ = 0;  // how many are loaded or can't be, from the first one on
    bool isCovered_ = false;
    Routine load_, change_;  // they belong to the play: if this stage is hidden for a moment, they go on
};

}  // namespace game
