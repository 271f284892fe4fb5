#pragma once

#include <string>

#include "content/loading/ObjectSource.h"

namespace game {

// A pack that the app store delivers when it is asked for. Remote values switch this on; until then it has nothing.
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
