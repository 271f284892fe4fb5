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

    // These exchange messages with our server; online/clients has them and the messages.
    IAdsBannerClient& AdsBannerClient();
    ILeaderboardClient& LeaderboardClient();
    ISupporterClient& SupporterClient();

    // Whether they send anything. While they don't, they call nobody back: a screen that would wait for an answer asks
    // this first.
    static bool SendsMessages();

private:
    CloudAssetClient assetClient_{*this};
    CachedFileLoader fileDownloaderClient_;
    Shared<IAdsBannerClient> adsBannerClient_;  // these three once they are asked for
    Shared<ILeaderboardClient> leaderboardClient_;
    Shared<ISupporterClient> supporterClient_;
};

}  // namespace game
