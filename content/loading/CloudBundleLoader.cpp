#include "content/loading/CloudBundleLoader.h"

#include "content/delivery/ApplicationClient.h"
#include "core/DevLog.h"
#include "engine/base/Log.h"

namespace game {
namespace {

// Closes the bundle, and keeps what was taken out of it.
LoadedObjectResult TakeFrom(Ref<Bundle> bundle, const std::string& name, const ObjectKind& kind) {
    if (!bundle) return {};
    LoadedObjectResult found = kind.FindIn(*bundle, name);
    bundle->Unload(false);
    return found;
}

Routine LoadFromCloud(std::string url, std::string name, ObjectKind kind) {
    DevLog::Log("START LOAD BUNDLE FROM URL: ", url, ", ", name);
    if (url.empty() || name.empty()) {
        co_yield LoadFailedResult{};
        co_return;
    }
    Routine download = ApplicationClient::Instance().FileDownloaderClient().Download(url, true);
    LoadedObjectResult found;
    while (download.Advance()) {
        if (const auto* downloaded = download.Current<DownloaderSuccess>()) {
            found = TakeFrom(downloaded->bundle, name, kind);
            break;
        }
        co_yield download.Current();
    }
    if (kind.fits(found)) {
        co_yield found;
    } else {
        Log::Error("Couldn't load pack {0} : {1}", name, url);
        co_yield LoadFailedResult{};
    }
}

}  // namespace

Routine CloudBundleLoader::Load(ObjectKind kind) const { return LoadFromCloud(bundleUrl, assetName, kind); }

bool CloudBundleLoader::IsAvailable() const {
    return ApplicationClient::Instance().FileDownloaderClient().IsCached(bundleUrl, true);
}

}  // namespace game
