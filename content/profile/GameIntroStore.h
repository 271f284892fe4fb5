#pragma once

#include <string>
#include <vector>

#include "core/Game.h"
#include "engine/objects/Asset.h"

namespace game {

// A video that the home screen shows once.
struct GameIntroData {
    std::string url;    // of a video platform; another address makes it another video, which has not been watched
    int startTime = 0;  // seconds into the video
    int endTime = 0;    // 0: its end
};

// All of them, in the order in which players see them: assets/GameIntroDataConfig.xml.
class GameIntroDataConfig : public Asset {
public:
    std::vector<GameIntroData> listGameIntroData;
};

// Which of them the player has seen. See ServiceRegistry::GameIntroStorage.
class IGameIntroStore {
public:
    virtual ~IGameIntroStore() = default;
    virtual bool IsWatched(const GameIntroData& intro) const = 0;
    virtual void SetWatched(const GameIntroData& intro) = 0;
};

}  // namespace game
