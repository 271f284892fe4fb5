#include "common/PlayerInfoController.h"

#include <algorithm>

#include "common/PlayerInfo.h"
#include "engine/objects/Describe.h"

namespace game {

void PlayerInfoController::Register(PlayerInfo& info) {
    if (std::ranges::find(playerInfos_, &info) == playerInfos_.end()) playerInfos_.push_back(&info);
}

void PlayerInfoController::Unregister(PlayerInfo& info) { std::erase(playerInfos_, &info); }

void PlayerInfoController::UpdatePlayerCoin() {
    for (PlayerInfo* info : playerInfos_) info->UpdateCoinInfo();
}

DESCRIBE(PlayerInfoController, BASE(Component))

}  // namespace game
