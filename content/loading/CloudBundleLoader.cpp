#include "content/loading/CloudBundleLoader.h"

#include "content/delivery/ApplicationClient.h"
#include "core/DevLog.h"
#include "engine/base/Log.h"
#include "engine/time/Workers.h"

namespace game {
namespace {

Routine LoadFromCloud(std::string url, std::string name, std::size_t maxSize, ObjectKind kind) {
    DevLog::Log("START LOAD BUNDLE FROM URL: ", url, ", ", name);
    if (url.empty() || name.empty()) {
        co_yield LoadFailedResult{};
        co_return;
    }
    CachedFileLoader& files = ApplicationClient::Instance().FileDownloaderClient();
    bool isKept = files.IsCached(url, true);
    const auto isRight = [kind, name](const Bundle& bundle) { return kind.MayBeIn(bundle, name); };
    Routine download = files.Download(url, true, maxSize, isRight);
    LoadedObjectResult found;
    while (download.Advance()) {
        const auto* downloaded = download.Current<DownloaderSuccess>();
        if (!downloaded) {
            co_yield download.Current();
            continue;
        }
        found = kind.FindIn(*downloaded->bundle, name);
        downloaded->bundle->Unload(false);
        if (kind.fits(found) || !std::exchange(isKept, false)) break;
        download = files.Download(url, false, maxSize, isRight);  // its owner may have corrected it since
    }
    if (kind.fits(found)) {
        while (Workers::AreBusy()) co_yield NextFrame{};  // its pictures are still being drawn
        co_yield found;
    } else {
        Log::Error("Couldn't load pack {0} : {1}", name, Uri::ForLog(url));
        co_yield LoadFailedResult{};
    }
}

}  // namespace

Routine CloudBundleLoader::Load(ObjectKind kind) const { return LoadFromCloud(bundleUrl, assetName, maxSize, kind); }

bool CloudBundleLoader::IsAvailable() const {
    return ApplicationClient::Instance().FileDownloaderClient().IsCached(bundleUrl, true);
}

}  // namespace game
