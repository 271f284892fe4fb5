#pragma once

#include <string>

#include "core/Game.h"

namespace game {

// A player as leaderboards know them. A new one is the player of this device.
struct GamePlayer {
    GamePlayer();

    // Sent to the server under these names.
    std::string name;  // at the time when this was made
    std::string playerId;
    std::string gamePackageId;

    std::string Name() const;   // to be shown; follows when the player of this device takes another name
    bool IsMainPlayer() const;  // of this device

    static GamePlayer& CurrentPlayer();  // made when it is first asked for; another one can be assigned
};

}  // namespace game
