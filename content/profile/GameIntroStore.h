#pragma once

#include <string>

#include "core/Game.h"

namespace game {

// A video that the home screen shows once.
struct GameIntroData {
    std::string url;    // another address makes it another video, which has not been watched
    int startTime = 0;  // seconds into the video
    int endTime = 0;    // 0: its end
};

// Which of them the player has seen. See ServiceRegistry::GameIntroStorage.
class IGameIntroStore {
public:
    virtual ~IGameIntroStore() = default;
    virtual bool IsWatched(const GameIntroData& intro) const = 0;
    virtual void SetWatched(const GameIntroData& intro) = 0;
};

}  // namespace game
