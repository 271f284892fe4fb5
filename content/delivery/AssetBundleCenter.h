#pragma once

#include <string>
#include <vector>

#include "core/Singleton.h"
#include "engine/storage/Bundle.h"

namespace game {

// A downloaded bundle that was opened.
struct LoadedBundleRecord {
    std::string assetPath;
    Ref<Bundle> bundle;
    bool keepAcrossScenes = false;
    std::string sceneName;     // that was open then
    bool sceneLoaded = false;  // a scene of that name has been loaded since
};

// Opens the bundles that were downloaded, each once. One that was opened while its scene was loading is closed with
// that scene; one that was opened later, when a scene of the same name goes the next time.
class AssetBundleCenter : public Singleton<AssetBundleCenter> {
public:
    std::vector<LoadedBundleRecord> bundleRecords;

    // Absent when the file is no bundle. It is deleted then, so that the next try downloads it again.
    Ref<Bundle> LoadLocalAssetBundle(const std::string& absoluteLocalAssetPath, bool keepAcrossScenes);

protected:
    void OnEnable() override;

private:
    void OnSceneLoaded(std::string scene);
    void OnSceneUnloaded(std::string scene);
};

}  // namespace game
