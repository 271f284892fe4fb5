#include "engine/storage/Bundle.h"

#include <algorithm>
#include <filesystem>

#include "engine/base/Log.h"
#include "engine/storage/AssetStore.h"
#include "engine/storage/Resources.h"

namespace engine {
namespace {

std::vector<std::unique_ptr<Bundle>> open;

}  // namespace

Ref<Bundle> Bundle::Open(const std::string& path) {
    for (const auto& bundle : open) {
        if (bundle->path_ == path) return *bundle;
    }
    try {
        return *open.emplace_back(std::make_unique<Bundle>(path));
    } catch (const std::exception& error) {
        Log::Exception("A bundle can't be opened", error);
        return {};
    }
}

void Bundle::Pack(const std::string& folder, const std::string& file, const std::vector<std::string>& names) {
    FileSet::Pack(folder, file, names);
}

Bundle::Bundle(const std::string& path)
    : path_(path),
      name_(std::filesystem::path(path).filename().string()),
      assets_(std::make_shared<AssetStore>(path)) {}

std::vector<std::string> Bundle::AssetNames() const { return assets_->Paths(); }

Shared<Asset> Bundle::Load(std::string_view name, std::type_index kind) const {
    return assets_->Load(PathOf(name, kind), kind);
}

bool Bundle::Has(std::string_view name, std::type_index kind) const {
    const std::string end = "/" + std::string(name);
    return std::ranges::any_of(assets_->Paths("", kind),
                               [&](const std::string& path) { return ("/" + path).ends_with(end); });
}

std::string Bundle::PathOf(std::string_view name, std::type_index kind) const {
    std::string path(name);
    if (!assets_->FileOf(path, kind).empty()) return path;
    for (const std::string& each : assets_->Paths("", kind)) {
        if (each.ends_with("/" + path)) return each;
    }
    return path;
}

void Bundle::Unload(bool withAssets) {
    if (!withAssets) {
        for (const auto& asset : assets_->Kept()) Resources::Keep(asset);
    }
    std::erase_if(open, [this](const auto& bundle) { return bundle.get() == this; });  // destroys this
}

void Bundle::UnloadAll() {
    for (const auto& bundle : open) bundle->assets_->Close();
    open.clear();
}

}  // namespace engine
