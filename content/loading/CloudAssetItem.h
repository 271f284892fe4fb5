#pragma once

#include <string>
#include <string_view>

#include "core/Game.h"

namespace game {

// A further file that belongs to a downloaded character, note skin or the like.
struct CloudAssetItem {
    // The names of the files that every such thing may have.
    static constexpr std::string_view Main_AssetFile = "Main_AssetFile";
    static constexpr std::string_view MainMeta_AssetFile = "MainMeta_AssetFile";

    std::string propertyName;
    std::string downloadUrl;
    std::string assetFilePath;
};

}  // namespace game
