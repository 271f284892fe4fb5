#include "engine/storage/Resources.h"

#include <filesystem>
#include <stdexcept>

#include "engine/storage/AssetStore.h"
#include "engine/storage/Bundle.h"
#include "engine/storage/Files.h"

namespace engine {
namespace {

namespace fs = std::filesystem;

std::string folder;
Shared<AssetStore> assets;
bool isReleasing = false;

std::string FindFolder() {
    const fs::path program = fs::read_symlink("/proc/self/exe");
    for (fs::path around = program.parent_path(); around != around.root_path(); around = around.parent_path()) {
        if (fs::is_directory(around / "assets")) return (around / "assets").string();
    }
    throw std::runtime_error("The folder assets/ is neither beside the program nor above it");
}

const bool hasTexts =
    Resources::AddKind(typeid(TextAsset), {".txt", ".json", ".md", ".lua"}, [](const std::string& file) {
        auto asset = std::make_shared<TextAsset>();
        asset->text = Files::ReadText(file);
        return asset;
    });

}  // namespace

Shared<Asset> Resources::Load(std::string_view path, std::type_index kind) {
    AssetStore* around = AssetStore::Reading();
    const Shared<Asset> found = around && around != assets.get() ? around->Load(path, kind) : nullptr;
    return found ? found : assets->Load(path, kind);
}

Shared<Asset> Resources::Load(std::string_view path, std::type_index kind, const Object& asking) {
    return StoreFor(asking, path, kind)->Load(path, kind);
}

Shared<AssetStore> Resources::StoreFor(const Object& asking, std::string_view path, std::type_index kind) {
    const Shared<AssetStore> own = asking.origin.lock();
    return own && !own->FileOf(path, kind).empty() ? own : assets;
}

std::string Resources::FileOf(std::string_view path, std::type_index kind) {
    AssetStore* around = AssetStore::Reading();
    const std::string found = around ? around->FileOf(path, kind) : "";
    return found.empty() ? assets->FileOf(path, kind) : found;
}

std::vector<std::string> Resources::List(std::string_view below, std::type_index kind) {
    return assets->Paths(below, kind);
}

void Resources::ReleaseUnused() { isReleasing = true; }

void Resources::Keep(Shared<Asset> asset) {
    AssetStore* around = AssetStore::Reading();
    (around && around->Holds(*asset) ? *around : *assets).Keep(std::move(asset));
}

bool Resources::AddKind(std::type_index kind, std::vector<std::string> endings, Reader reader) {
    return AssetStore::AddKind(kind, std::move(endings), std::move(reader));
}

bool Resources::AddBuiltIn(std::type_index kind, std::string path, std::function<Shared<Asset>()> make) {
    return AssetStore::AddBuiltIn(kind, std::move(path), std::move(make));
}

std::string Resources::Folder() { return folder; }
std::string Resources::FileBeside(std::string_view name) { return fs::path(folder).replace_filename(name).string(); }
const Shared<AssetStore>& Resources::Store() { return assets; }

void Resources::Open(const std::string& chosen) {
    folder = chosen.empty() ? FindFolder() : chosen;
    assets = std::make_shared<AssetStore>(folder);
}

void Resources::EndFrame() {
    if (std::exchange(isReleasing, false)) assets->ReleaseUnused();
    AssetLoad::GoOn();
}

void Resources::Close() {
    AssetLoad::DropAll();
    Bundle::UnloadAll();
    assets->Close();
    assets = nullptr;
    isReleasing = false;
}

}  // namespace engine
