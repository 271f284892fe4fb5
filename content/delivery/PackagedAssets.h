#pragma once

#include <string>
#include <string_view>

#include "core/Game.h"

namespace game {

// Files that lie packed inside of the installation.
class PackagedAssets {
public:
    static std::string GetPackagedAssetPath(std::string_view relativePath);
};

}  // namespace game
