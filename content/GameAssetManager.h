#pragma once

#include <map>
#include <span>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "core/Game.h"
#include "engine/draw/Sprite.h"
#include "engine/objects/Component.h"
#include "engine/objects/Event.h"
#include "engine/storage/Bundle.h"

namespace game {

// What was loaded from assets/streaming when the game started, by name and for the rest of the run. The first scene
// says what that is, and loads it: nothing so far, and there is no such folder.
class GameAssetManager : public Component {
public:
    // Files of that folder: single pictures, and packs, each of which is a bundle.
    std::vector<std::string> discreteAssetNameList;
    std::vector<std::string> installtimeAssetPackNameList, fastfollowAssetPackNameList, ondemandAssetPackNameList;
    std::string discreteAssetPackName;  // the one pack that is no bundle, but holds single pictures

    std::vector<std::string> GetAssetPackNameList() const;
    std::vector<std::string> GetAssetBundleNameList() const { return GetAssetPackNameList(); }
    bool IsSingleAssetBundleAssetPack(std::string_view pack) const { return pack != discreteAssetPackName; }

    // Of two with the same name, the first one stays, and the other is logged.
    void AddAssetBundle(std::string name, Ref<Bundle> bundle);
    void AddSpriteAsset(std::string name, Shared<Sprite> sprite);
    Event<> NewSpriteEvent;

    Ref<Bundle> GetAssetBundleForName(std::string_view name) const;
    const std::vector<std::pair<std::string, Ref<Bundle>>>& AssetBundles() const { return bundles_; }  // as they came
    const std::map<std::string, Shared<Sprite>>& SpriteAssets() const { return sprites_; }

    static Shared<Sprite> GenerateSpriteFromRawImage(std::span<const std::byte> file) { return Sprite::Decode(file); }

protected:
    void OnCreate() override;

private:
    std::vector<std::pair<std::string, Ref<Bundle>>> bundles_;
    std::map<std::string, Shared<Sprite>> sprites_;
};

}  // namespace game
