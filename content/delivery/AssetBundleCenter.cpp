#include "content/delivery/AssetBundleCenter.h"

#include <algorithm>

#include "engine/base/Text.h"
#include "engine/objects/Describe.h"
#include "engine/storage/Files.h"

namespace game {

Ref<Bundle> AssetBundleCenter::LoadLocalAssetBundle(const std::string& absoluteLocalAssetPath, bool keepAcrossScenes) {
    const auto known = std::ranges::find(bundleRecords, absoluteLocalAssetPath, &LoadedBundleRecord::assetPath);
    const bool isKnown = known != bundleRecords.end();
    if (isKnown && known->bundle) return known->bundle;

    const Ref<Bundle> bundle = Bundle::Open(absoluteLocalAssetPath);
    if (!bundle) {
        Files::Delete(absoluteLocalAssetPath);
    } else if (isKnown) {
        known->bundle = bundle;
    } else {
        bundleRecords.push_back({absoluteLocalAssetPath, bundle, keepAcrossScenes, Scenes::ActiveName()});
    }
    return bundle;
}

void AssetBundleCenter::OnEnable() {
    Scenes::onLoaded.RemoveAllOf(*this);
    Scenes::onLoaded.Add(*this, &AssetBundleCenter::OnSceneLoaded);
    Scenes::onUnloaded.RemoveAllOf(*this);
    Scenes::onUnloaded.Add(*this, &AssetBundleCenter::OnSceneUnloaded);
}

void AssetBundleCenter::OnSceneLoaded(std::string scene) {
    Log::Info("SCENE LOADED: {0}, Single", scene);  // how it was loaded: never beside another one
    for (LoadedBundleRecord& record : bundleRecords) record.sceneLoaded |= record.sceneName == scene;
}

void AssetBundleCenter::OnSceneUnloaded(std::string scene) {
    Log::Info("SCENE UNLOADED: {0}", scene);
    const std::string name = LowerCase(scene);
    for (const LoadedBundleRecord& record : bundleRecords) {
        const bool goesWithScene =
            !record.keepAcrossScenes && record.sceneLoaded && LowerCase(record.sceneName) == name;
        if (goesWithScene && record.bundle) record.bundle->Unload(true);
    }
    std::erase_if(bundleRecords, [](const LoadedBundleRecord& record) { return !record.bundle; });
}

DESCRIBE(AssetBundleCenter, BASE(Component))

}  // namespace game
