#pragma once

#include <chrono>
#include <string>

#include "content/delivery/CloudAssetClient.h"
#include "core/web/WebRequestClient.h"
#include "engine/storage/Bundle.h"

namespace game {

// A downloaded bundle, open. It closes with the scene, see AssetBundleCenter.
struct DownloaderSuccess {
    Ref<Bundle> bundle;
};

// Downloads bundles, and keeps their files. One that is older than SONG_DATA_CACHE_HOURS still serves, while a newer
// one is fetched for the next time. Addresses that differ only in host or query share one file.
//
// A song may wait for these files. So a server from which nothing comes is given up after five seconds, and then for
// five more, in which the song asks for the rest of its singers and looks.
class CachedFileLoader {
public:
    // Yields WebProgress, then one DownloaderSuccess or WebError. Unless `allowToCache`, a file that was kept is
    // replaced. Only a bundle that is right is kept: until one comes, the old one stays.
    Routine Download(std::string fileUrl, bool allowToCache, std::size_t maxSize = WebRequest().maxSize,
                     CloudAssetClient::Check isRight = {});
    bool IsCached(const std::string& fileUrl, bool allowToCache) const;
    bool Delete(const std::string& fileUrl);  // false when there was nothing, or it could not be deleted

private:
    using Clock = std::chrono::steady_clock;
    Clock::time_point silentUntil_;
};

}  // namespace game
