#pragma once

#include <string>

#include "core/Game.h"
#include "engine/objects/Object.h"

namespace game {

// A scene is left only once, however many buttons the player presses. Whoever leads out of it takes the way out first,
// and holds it until it has opened the next scene:
//
//     const auto way = TakeWayOut();
//     if (!way) return;  // another press leads out of the scene
//     WatchAdvert([=] { Unlock(song); way->Open("Game"); });
//
// Once nobody holds it any more, and no scene is coming, the player gets the open one back. SceneController has all
// usual ways out.
class WayOut {
public:
    WayOut();
    ~WayOut();
    WayOut(const WayOut&) = delete;
    WayOut& operator=(const WayOut&) = delete;

    void Cover();    // with the loading overlay; the controller of the next scene takes it down when it is ready
    void Uncover();  // to ask the player something
    bool Load(const std::string& scene);  // ahead; when that can't be done, the player is told
    void Open(const std::string& scene);  // as soon as it is loaded

private:
    Ref<Object> scene_;  // that is left
    bool isCovered_ = false, isOpen_ = false;
};

[[nodiscard]] Shared<WayOut> TakeWayOut();  // nothing when it is taken
bool IsLeaving();

}  // namespace game
