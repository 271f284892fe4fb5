#pragma once

#include <string>

#include "content/loading/ObjectSource.h"

namespace game {

// A pack that the app store delivers when it is asked for. Without USE_ASSET_DELIVERY it has nothing. With
// ASSET_DELIVERY_END_WHEN_IDLE it only brings the pack onto the device, and ends without an outcome.
class AssetBundleFileSource : public IObjectSource {
public:
    const std::string bundleFilePath;  // a part of the name that the thing has in the pack
    const std::string packName;

    AssetBundleFileSource(std::string path, std::string pack)
        : bundleFilePath(std::move(path)), packName(std::move(pack)) {}
    using IObjectSource::Load;
    Routine Load(ObjectKind kind) const override;

    static bool IsPackDownloaded(const std::string& bundleFilePath, const std::string& packName);
};

}  // namespace game
