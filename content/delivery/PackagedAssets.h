#pragma once

#include <string>
#include <string_view>

#include "core/Game.h"

namespace game {

// Addresses of files that lie packed inside of the installation: "jar:file://…!/assets/week1".
class PackagedAssets {
public:
    static std::string GetPackagedAssetPath(std::string_view relativePath);
    static std::string FileOf(std::string_view address);  // where it can be read; empty when it is no such address
};

}  // namespace game
