#include "content/delivery/CachedFileLoader.h"

#include "content/delivery/ApplicationClient.h"
#include "content/delivery/AssetBundleCenter.h"
#include "content/profile/AssetCacheTimeStore.h"
#include "content/profile/ServiceRegistry.h"
#include "engine/base/Log.h"
#include "engine/storage/Files.h"

namespace game {
namespace {

constexpr std::chrono::seconds maxSilence{5};

IAssetCacheTimeStore& Times() { return ServiceRegistry::Instance().CachedAssetStorage(); }

// Empty when this is no address.
std::string PathOf(const std::string& url) {
    const auto address = Uri::Parse(url);
    return address ? Files::Path(Files::DownloadFolder(), address->path) : std::string();
}

Ref<Bundle> Open(const std::string& path) { return AssetBundleCenter::Instance().LoadLocalAssetBundle(path, false); }

// Nobody waits for it, and what is open stays as it is.
void FetchForNextTime(const std::string& fileUrl, const std::string& path, std::size_t maxSize,
                      const CloudAssetClient::Check& isRight) {
    const auto onSuccess = [fileUrl] { Times().SetCacheTime(Date::UtcNow(), fileUrl); };
    ApplicationClient::Instance().AssetClient().Download(fileUrl, path, onSuccess, {}, {}, false, maxSize, isRight);
}

}  // namespace

Routine CachedFileLoader::Download(std::string fileUrl, bool allowToCache, std::size_t maxSize,
                                   CloudAssetClient::Check isRight) {
    const std::string path = PathOf(fileUrl);
    if (IsCached(fileUrl, allowToCache)) {
        if (const auto bundle = Open(path)) {
            if (Times().IsCacheExpired(fileUrl)) FetchForNextTime(fileUrl, path, maxSize, isRight);
            co_yield DownloaderSuccess{bundle};
            co_return;
        }
    }
    const auto start = Clock::now();
    if (start < silentUntil_) {
        co_yield WebError{"The server has just been silent"};
        co_return;
    }
    Routine download = CloudAssetClient::Download(fileUrl, path, false, maxSize, isRight, maxSilence.count());
    while (download.Advance()) {
        if (download.Current<WebError>() && Clock::now() - start >= maxSilence) {
            silentUntil_ = Clock::now() + maxSilence;
        }
        if (!download.Current<WebResponse>()) {
            co_yield download.Current();
        } else if (const auto bundle = Open(path)) {
            Times().SetCacheTime(Date::UtcNow(), fileUrl);
            co_yield DownloaderSuccess{bundle};
        } else {
            co_yield WebError{"The downloaded file can't be opened"};
        }
    }
}

bool CachedFileLoader::IsCached(const std::string& fileUrl, bool allowToCache) const {
    return allowToCache && Files::Exists(PathOf(fileUrl));
}

bool CachedFileLoader::Delete(const std::string& fileUrl) try {
    Log::Info("Delete file from url: {0}", Uri::ForLog(fileUrl));
    if (fileUrl.empty()) return true;
    const std::string path = PathOf(fileUrl);
    if (!Files::Exists(path)) return false;
    Files::Delete(path);
    Log::Info("Deleted!!!");
    return true;
} catch (const std::exception& error) {
    Log::Exception("A download can't be deleted", error);
    return false;
}

}  // namespace game
