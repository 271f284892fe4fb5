/*
 * Builds the player records for leaderboards and decides which name to show. A player counts as
 * the one of this device when the id equals Device::Id(); the name is then read from the store at
 * each call, while other players keep the name they were made with.
 */
#include "content/profile/GamePlayer.h"

#include "content/profile/PlayerDataStore.h"
#include "content/profile/ServiceRegistry.h"
#include "engine/objects/Describe.h"
#include "engine/services/Application.h"
#include "engine/services/Device.h"

namespace game {
namespace {

std::string StoredName() { return ServiceRegistry::Instance().UserDataStorage().GetPlayerName(); }

}  // namespace

GamePlayer::GamePlayer() : GamePlayer(StoredName(), Device::Id(), Application::Id()) {}
GamePlayer::GamePlayer(std::string shownName, std::string device, std::string game)
    : name(std::move(shownName)), playerId(std::move(device)), gamePackageId(std::move(game)) {}

std::string GamePlayer::Name() const { return IsMainPlayer() ? StoredName() : name; }
bool GamePlayer::IsMainPlayer() const { return playerId == Device::Id(); }

GamePlayer& GamePlayer::CurrentPlayer() {
    static GamePlayer player;
    return player;
}

// These are the plain fields, so the name here is the one from construction, which can be older
// than what Name() returns.
DESCRIBE(GamePlayer, FIELDS(name, playerId, gamePackageId))

}  // namespace game
