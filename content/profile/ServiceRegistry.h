#pragma once

#include "core/Game.h"

namespace game {

class IAchievementProgressStore;
class IAssetCacheTimeStore;
class IChallengeStorage;
class ICloudAdsBannerStorage;
class IFileStore;
class IGameIntroStore;
class IPlayerDataStore;

// The small stores of the game, each made when it is first asked for. A getter is defined beside its store:
//
//     ServiceRegistry::Instance().UserDataStorage().GetPlayerName()
class ServiceRegistry {
public:
    static ServiceRegistry& Instance();

    IChallengeStorage& ChallengeStorage();
    IAchievementProgressStore& AchievementStorage();
    ICloudAdsBannerStorage& BannerStorage();
    IPlayerDataStore& UserDataStorage();
    IAssetCacheTimeStore& CachedAssetStorage();
    IFileStore& FileStorage();
    IGameIntroStore& GameIntroStorage();

private:
    ServiceRegistry() = default;
};

}  // namespace game
