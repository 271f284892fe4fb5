#pragma once

#include "content/delivery/CachedFileLoader.h"
#include "content/delivery/CloudAssetClient.h"
#include "core/SingletonComponent.h"

namespace game {

// The clients of the game's servers. Their requests run on it, and so outlive scenes.
class ApplicationClient : public SingletonComponent<ApplicationClient> {
public:
    CloudAssetClient& AssetClient() { return assetClient_; }
    CachedFileLoader& FileDownloaderClient() { return fileDownloaderClient_; }

private:
    CloudAssetClient assetClient_{*this};
    CachedFileLoader fileDownloaderClient_;
};

}  // namespace game
