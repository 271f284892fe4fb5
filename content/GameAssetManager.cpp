#include "content/GameAssetManager.h"

#include "engine/objects/Describe.h"

namespace game {

void GameAssetManager::OnCreate() { object().KeepAcrossScenes(); }

std::vector<std::string> GameAssetManager::GetAssetPackNameList() const {
    std::vector<std::string> names = installtimeAssetPackNameList;
    for (const auto* more : {&fastfollowAssetPackNameList, &ondemandAssetPackNameList}) {
        names.insert(names.end(), more->begin(), more->end());
    }
    return names;
}

void GameAssetManager::AddAssetBundle(std::string name, Ref<Bundle> bundle) {
    if (GetAssetBundleForName(name)) {
        Log::Error("There are two bundles \"{0}\": the first one is used", name);
    } else {
        bundles_.emplace_back(std::move(name), std::move(bundle));
    }
}

Ref<Bundle> GameAssetManager::GetAssetBundleForName(std::string_view name) const {
    for (const auto& [known, bundle] : bundles_) {
        if (known == name) return bundle;
    }
    return {};
}

void GameAssetManager::AddSpriteAsset(std::string name, Shared<Sprite> sprite) {
    const auto [entry, isNew] = sprites_.emplace(std::move(name), std::move(sprite));
    if (isNew) {
        NewSpriteEvent.Raise();
    } else {
        Log::Error("There are two pictures \"{0}\": the first one is used", entry->first);
    }
}

DESCRIBE(GameAssetManager,
         BASE(Component) FIELDS(discreteAssetNameList, installtimeAssetPackNameList, fastfollowAssetPackNameList,
                                ondemandAssetPackNameList, discreteAssetPackName, NewSpriteEvent))

}  // namespace game
