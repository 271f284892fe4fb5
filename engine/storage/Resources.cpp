#include "engine/storage/Resources.h"

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <map>
#include <sstream>

#include "engine/base/Log.h"
#include "engine/objects/Describe.h"
#include "engine/scenes/FieldReader.h"
#include "engine/scenes/TreeReader.h"

namespace engine {
namespace {

namespace fs = std::filesystem;

struct AssetKind {
    std::vector<std::string> endings;
    Resources::Reader read;
};

std::unordered_map<std::type_index, AssetKind>& kinds() {
    static std::unordered_map<std::type_index, AssetKind> kinds;
    return kinds;
}

std::string folder;
std::map<std::pair<std::type_index, std::string>, Shared<Asset>> loaded;  // authored records stand under Asset
std::vector<Shared<Asset>> kept;

bool IsKindOf(const Asset& asset, std::type_index kind) {
    if (kind == typeid(Asset)) return true;
    for (const TypeInfo* type = Types::Find(typeid(asset)); type; type = type->Base()) {
        if (type->id == kind) return true;
    }
    return false;
}

bool IsSafe(std::string_view path) {
    return !path.empty() && path.front() != '/' && path.find("..") == std::string_view::npos;
}

std::string FileOf(std::string_view path, std::type_index kind) {
    if (!IsSafe(path)) return {};
    const auto known = kinds().find(kind);
    const std::string start = folder + "/" + std::string(path);
    if (known == kinds().end()) return fs::exists(start + ".xml") ? start + ".xml" : std::string();
    for (const std::string& ending : known->second.endings) {
        if (fs::exists(start + ending)) return start + ending;
    }
    return {};
}

// Records may refer to each other in a circle, so one is known before its fields are read.
Shared<Asset> ReadRecord(const std::string& file, Shared<Asset>& known) {
    const XmlFile xml(file);
    const TypeInfo* type = Types::Find(xml.Root().name());
    if (!type || !type->createAsset) return nullptr;
    known = type->createAsset();
    const auto record = known;
    record->name = fs::path(file).stem().string();
    FieldReader(xml, nullptr).Read(*type, type->fromAsset(*record), xml.Root());
    return record;
}

const bool hasTexts = Resources::AddKind(typeid(TextAsset), {".txt", ".json", ".md"}, [](const std::string& path) {
    std::ifstream file(path, std::ios::binary);
    std::ostringstream content;
    content << file.rdbuf();
    auto asset = std::make_shared<TextAsset>();
    asset->text = std::move(content).str();
    return asset;
});

}  // namespace

bool Resources::AddKind(std::type_index kind, std::vector<std::string> endings, Reader reader) {
    return kinds().emplace(kind, AssetKind{std::move(endings), std::move(reader)}).second;
}

Shared<Template> Resources::ReadTemplate(const std::string& file) {
    TreeReader reader(file);
    while (reader.ReadMore()) {
    }
    auto made = std::make_shared<Template>();
    made->root_ = reader.Take();
    return made;
}

Shared<Asset> Resources::Load(std::string_view path, std::type_index kind) {
    const auto known = kinds().find(kind);
    const bool isRecord = known == kinds().end() && kind != typeid(Template);
    const std::pair key{isRecord ? std::type_index(typeid(Asset)) : kind, std::string(path)};
    if (const auto found = loaded.find(key); found != loaded.end()) {
        return isRecord && !IsKindOf(*found->second, kind) ? nullptr : found->second;
    }
    const std::string file = FileOf(path, kind);
    if (file.empty()) return nullptr;
    Shared<Asset> asset;
    try {
        if (kind == typeid(Template)) {
            asset = ReadTemplate(file);
        } else if (isRecord) {
            asset = ReadRecord(file, loaded[key]);
        } else {
            asset = known->second.read(file);
        }
    } catch (const std::exception& error) {
        Log::Exception("An asset can't be loaded", error);
    }
    if (!asset) {
        loaded.erase(key);
        return nullptr;
    }
    if (asset->name.empty()) asset->name = fs::path(file).stem().string();
    loaded[key] = asset;
    return isRecord && !IsKindOf(*asset, kind) ? nullptr : asset;
}

bool Resources::Exists(std::string_view path, std::type_index kind) { return !FileOf(path, kind).empty(); }

std::vector<std::string> Resources::List(std::string_view below, std::type_index kind) {
    std::vector<std::string> paths;
    const fs::path start = fs::path(folder) / below;
    if (!IsSafe(below) || !fs::is_directory(start)) return paths;
    const auto known = kinds().find(kind);
    const std::vector<std::string> endings =
        known == kinds().end() ? std::vector<std::string>{".xml"} : known->second.endings;
    for (const auto& entry : fs::recursive_directory_iterator(start)) {
        if (std::find(endings.begin(), endings.end(), entry.path().extension()) == endings.end()) continue;
        paths.push_back(entry.path().lexically_relative(folder).replace_extension().generic_string());
    }
    std::sort(paths.begin(), paths.end());
    paths.erase(std::unique(paths.begin(), paths.end()), paths.end());
    return paths;
}

void Resources::ReleaseUnused() {
    const auto isUnused = [](const auto& entry) { return entry.second.use_count() == 1; };
    while (std::erase_if(loaded, isUnused) > 0) {  // one may have held another
    }
}

void Resources::Keep(Shared<Asset> asset) {
    if (std::find(kept.begin(), kept.end(), asset) == kept.end()) kept.push_back(std::move(asset));
}

std::string Resources::Folder() { return folder; }

void Resources::Open(const std::string& chosen) {
    folder = chosen;
    if (!folder.empty()) return;
    const fs::path program = fs::read_symlink("/proc/self/exe");
    for (fs::path around = program.parent_path(); around != around.root_path(); around = around.parent_path()) {
        if (!fs::is_directory(around / "assets")) continue;
        folder = (around / "assets").string();
        return;
    }
    throw std::runtime_error("The folder assets/ is neither beside the program nor above it");
}

void Resources::Close() {
    kept.clear();
    loaded.clear();
}

}  // namespace engine
