#pragma once

#include <string>

#include "core/web/WebRequestClient.h"
#include "engine/storage/Bundle.h"

namespace game {

// A downloaded bundle, open; absent when its file was none.
struct DownloaderSuccess {
    Ref<Bundle> bundle;
};

// Downloads bundles, and keeps them for CACHED_DATA hours under their addresses.
class CachedFileLoader {
public:
    Routine Download(std::string fileUrl, bool allowToCache);  // yields WebProgress, then DownloaderSuccess or WebError
    bool IsCached(const std::string& fileUrl, bool allowToCache) const;
    bool Delete(const std::string& fileUrl);  // false when there was nothing, or it could not be deleted
};

}  // namespace game
