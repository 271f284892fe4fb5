#pragma once

#include <string>

#include "content/loading/ObjectSource.h"
#include "engine/web/Web.h"

namespace game {

// A bundle on a server, or what was kept of it.
class CloudBundleLoader : public IObjectSource {
public:
    const std::string bundleUrl;
    const std::string assetName;  // a part of the name that the thing has in the bundle
    const std::size_t maxSize;    // bytes of the bundle

    static constexpr std::size_t largestList = 16 * 1024 * 1024;  // of things with their icons, not the things

    CloudBundleLoader(std::string url, std::string name, std::size_t maxSize = WebRequest().maxSize)
        : bundleUrl(std::move(url)), assetName(std::move(name)), maxSize(maxSize) {}
    using IObjectSource::Load;
    Routine Load(ObjectKind kind) const override;  // also yields the WebProgress

    bool IsAvailable() const;  // without a new download
};

}  // namespace game
