#include "content/delivery/PackagedAssets.h"

#include <filesystem>

#include "engine/base/Format.h"
#include "engine/storage/Files.h"
#include "engine/storage/Resources.h"

namespace game {
namespace {

constexpr std::string_view scheme = "jar:file://", assets = "!/assets/";

}  // namespace

std::string PackagedAssets::GetPackagedAssetPath(std::string_view relativePath) {
    const std::filesystem::path installation = std::filesystem::path(Resources::Folder()).parent_path();
    return Format("{0}{1}{2}{3}", scheme, installation.string(), assets, relativePath);
}

std::string PackagedAssets::FileOf(std::string_view address) {
    const auto inside = address.find(assets);
    if (!address.starts_with(scheme) || inside == std::string_view::npos) return {};
    return Files::Path(Resources::Folder(), address.substr(inside + assets.size()));
}

}  // namespace game
