#pragma once

#include <string>

#include "core/Game.h"

namespace game {

// A player as leaderboards know them.
struct GamePlayer {
    GamePlayer();  // the player of this device
    GamePlayer(std::string name, std::string playerId, std::string gamePackageId);

    // Sent to the server under these names.
    std::string name;  // at the time when this was made
    std::string playerId;
    std::string gamePackageId;

    std::string Name() const;   // to be shown; follows when the player of this device takes another name
    bool IsMainPlayer() const;  // of this device

    static GamePlayer& CurrentPlayer();  // made when it is first asked for; another one can be assigned
};

}  // namespace game
