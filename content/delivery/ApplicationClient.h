#pragma once

#include "content/delivery/CachedFileLoader.h"
#include "content/delivery/CloudAssetClient.h"
#include "core/SingletonComponent.h"

namespace game {

class IAdsBannerClient;
class ILeaderboardClient;
class ISupporterClient;

// The clients of the game's servers. Their requests run on it, and so outlive scenes.
class ApplicationClient : public SingletonComponent<ApplicationClient> {
public:
    CloudAssetClient& AssetClient() { return assetClient_; }
    CachedFileLoader& FileDownloaderClient() { return fileDownloaderClient_; }

    // Whether these three send anything. While they don't, they call nobody back: a screen that would wait for an
    // answer asks this first.
    static bool SendsMessages();
    // Each is defined beside its client, in online/clients.
    IAdsBannerClient& AdsBannerClient();
    ILeaderboardClient& LeaderboardClient();
    ISupporterClient& SupporterClient();

private:
    CloudAssetClient assetClient_{*this};
    CachedFileLoader fileDownloaderClient_;
    Shared<IAdsBannerClient> adsBannerClient_;  // these three once they are asked for
    Shared<ILeaderboardClient> leaderboardClient_;
    Shared<ISupporterClient> supporterClient_;
};

}  // namespace game
