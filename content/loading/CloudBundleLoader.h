#pragma once

#include <string>

#include "content/loading/ObjectSource.h"

namespace game {

// A bundle on a server, or what was kept of it. The bundle is closed as soon as the thing is out of it.
class CloudBundleLoader : public IObjectSource {
public:
    const std::string bundleUrl;
    const std::string assetName;  // a part of the name that the thing has in the bundle

    CloudBundleLoader(std::string url, std::string name) : bundleUrl(std::move(url)), assetName(std::move(name)) {}
    using IObjectSource::Load;
    Routine Load(ObjectKind kind) const override;  // also yields the WebProgress

    bool IsAvailable() const;  // without a new download
};

}  // namespace game
