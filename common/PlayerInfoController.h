#pragma once

#include <vector>

#include "core/Singleton.h"

namespace game {

class PlayerInfo;

// Knows every coin display. Call UpdatePlayerCoin after the balance has changed.
class PlayerInfoController : public Singleton<PlayerInfoController> {
public:
    void Register(PlayerInfo& info);
    void Unregister(PlayerInfo& info);
    void UpdatePlayerCoin();
    void UpdatePlayerInfo() { UpdatePlayerCoin(); }

private:
    std::vector<PlayerInfo*> playerInfos_;  // they unregister before they are gone
};

}  // namespace game
