#pragma once

#include "core/Game.h"

namespace game {

class IFileStore;
class IPlayerDataStore;
class IAssetCacheTimeStore;

// The small stores of the game, each made when it is first asked for.
class ServiceRegistry {
public:
    static ServiceRegistry& Instance();

    IPlayerDataStore& UserDataStorage();
    IAssetCacheTimeStore& CachedAssetStorage();
    IFileStore& FileStorage();
};

}  // namespace game
