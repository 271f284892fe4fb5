#include "engine/storage/AssetStore.h"

#include <algorithm>
#include <filesystem>
#include <set>
#include <unordered_map>

#include "engine/base/Log.h"
#include "engine/objects/Types.h"
#include "engine/scenes/FieldReader.h"
#include "engine/scenes/TreeReader.h"
#include "engine/storage/Template.h"

namespace engine {
namespace {

struct FileKind {
    std::vector<std::string> endings;
    Resources::Reader read;
};

std::unordered_map<std::type_index, FileKind>& kinds() {
    static std::unordered_map<std::type_index, FileKind> kinds;
    return kinds;
}

using BuiltIns = std::map<std::pair<std::type_index, std::string>, std::function<Shared<Asset>()>>;

BuiltIns& builtIns() {
    static BuiltIns builtIns;
    return builtIns;
}

const std::vector<std::string>& EndingsOf(std::type_index kind) {
    static const std::vector<std::string> authored{".xml"};  // templates and records
    const auto known = kinds().find(kind);
    return known == kinds().end() ? authored : known->second.endings;
}

// Authored records are known by the class that their file names, which may be derived from the one that is asked for.
bool IsRecord(std::type_index kind) { return kind != typeid(Template) && !kinds().contains(kind); }

bool Fits(const Asset& asset, std::type_index kind) {
    if (!IsRecord(kind) || kind == typeid(Asset)) return true;
    for (const TypeInfo* type = Types::Find(typeid(asset)); type; type = type->Base()) {
        if (type->id == kind) return true;
    }
    return false;
}

std::string WithoutEnding(const std::string& name) {
    return std::filesystem::path(name).replace_extension().generic_string();
}

void ReleaseAssets(const ValueType& type, void* value) {
    if (type.kind == Kind::Asset) {
        type.setAsset(value, nullptr);
    } else if (type.kind == Kind::List) {
        type.resize(value, 0);
    } else if (type.kind == Kind::Record && type.Record()) {
        type.Record()->VisitFields(value,
                                   [](const FieldInfo& field, void* inner) { ReleaseAssets(*field.type, inner); });
    }
}

AssetStore* reading = nullptr;

class ReadingFrom {
public:
    explicit ReadingFrom(AssetStore& store) : before_(std::exchange(reading, &store)) {}
    ~ReadingFrom() { reading = before_; }

private:
    AssetStore* before_;
};

}  // namespace

AssetStore* AssetStore::Reading() { return reading; }

bool AssetStore::AddKind(std::type_index kind, std::vector<std::string> endings, Resources::Reader reader) {
    return kinds().emplace(kind, FileKind{std::move(endings), std::move(reader)}).second;
}

bool AssetStore::AddBuiltIn(std::type_index kind, std::string path, std::function<Shared<Asset>()> make) {
    return builtIns().emplace(std::pair(kind, std::move(path)), std::move(make)).second;
}

std::vector<std::type_index> AssetStore::KindsOf(const std::string& ending) {
    std::vector<std::type_index> fitting;
    if (ending == ".xml") fitting = {typeid(Template), typeid(Asset)};
    for (const auto& [kind, file] : kinds()) {
        if (std::find(file.endings.begin(), file.endings.end(), ending) != file.endings.end()) fitting.push_back(kind);
    }
    return fitting;
}

Shared<Asset> AssetStore::Load(std::string_view path, std::type_index kind) {
    while (true) {
        const Part part = LoadMore(path, kind);
        if (part.progress == 1) return part.asset;
    }
}

AssetStore::Part AssetStore::LoadMore(std::string_view path, std::type_index kind) {
    const ReadingFrom scope(*this);
    Entry* entry = Find(path, kind);
    if (!entry || !entry->asset || !Fits(*entry->asset, kind)) return {};
    const Shared<TreeReader> fields = entry->fields;
    if (fields && fields->ReadMore()) return {entry->asset, fields->Progress()};
    entry->fields = nullptr;
    return {entry->asset};
}

AssetStore::Entry* AssetStore::Find(std::string_view path, std::type_index kind) {
    const std::pair key{IsRecord(kind) ? std::type_index(typeid(Asset)) : kind, std::string(path)};
    if (const auto found = loaded_.find(key); found != loaded_.end()) return &found->second;
    try {
        const std::string file = FileOf(path, kind);
        const auto builtIn = builtIns().find(key);
        if (file.empty() && builtIn == builtIns().end()) return nullptr;
        Entry& entry = loaded_[key];
        if (file.empty()) {
            entry.asset = builtIn->second();
        } else {
            Read(entry, file, kind);
        }
        if (entry.asset) return &entry;
    } catch (const std::exception& error) {
        Log::Exception("An asset can't be loaded", error);
    }
    loaded_.erase(key);
    return nullptr;
}

// Templates and records may refer to each other in a circle, so they are known before their fields are read.
void AssetStore::Read(Entry& entry, const std::string& file, std::type_index kind) {
    const std::string name = std::filesystem::path(file).stem().string();
    if (const auto known = kinds().find(kind); known != kinds().end()) {
        const Shared<Asset> asset = known->second.read(file);
        if (!asset) return;
        if (asset->name.empty()) asset->name = name;
        // Some, such as videos, go on reading their file: a bundle keeps it for them.
        entry.asset = {asset.get(), [asset, lease = files_.Lease()](const Asset*) {}};
        return;
    }
    const auto xml = std::make_shared<XmlFile>(file);
    const std::string_view root = xml->Root().name();
    if (kind == typeid(Template)) {
        if (root != "object") return;
        const auto made = std::make_shared<Template>();
        made->name = name;
        entry.asset = made;
        entry.fields = std::make_shared<TreeReader>(xml);
        made->root_ = entry.fields->Take();
    } else if (const TypeInfo* type = Types::Find(root); type && type->createAsset) {
        entry.asset = type->createAsset();
        entry.asset->name = name;
        FieldReader(*xml, nullptr).Read(*type, type->fromAsset(*entry.asset), xml->Root());
    }
}

// Of "characters/lumi/moves#Idle", the file with the same "#Idle" behind it: its reader knows what to look for.
std::string AssetStore::FileOf(std::string_view path, std::type_index kind) {
    const std::size_t end = std::min(path.find('#'), path.size());
    for (const std::string& ending : EndingsOf(kind)) {
        const std::string file = files_.Find(std::string(path.substr(0, end)) + ending);
        if (!file.empty()) return file + std::string(path.substr(end));
    }
    return {};
}

std::vector<std::string> AssetStore::Paths() const {
    std::vector<std::string> paths;
    for (const std::string& name : files_.Names()) {
        std::string path = WithoutEnding(name);
        if (paths.empty() || paths.back() != path) paths.push_back(std::move(path));
    }
    return paths;
}

std::vector<std::string> AssetStore::Paths(std::string_view folder, std::type_index kind) const {
    const std::vector<std::string>& endings = EndingsOf(kind);
    std::set<std::string> paths;
    for (const std::string& name : files_.Names()) {
        const std::string ending = std::filesystem::path(name).extension();
        const bool isInside = folder.empty() || (name.starts_with(folder) && name[folder.size()] == '/');
        if (isInside && std::find(endings.begin(), endings.end(), ending) != endings.end()) {
            paths.insert(WithoutEnding(name));
        }
    }
    return {paths.begin(), paths.end()};
}

bool AssetStore::Holds(const Asset& asset) const {
    return std::any_of(loaded_.begin(), loaded_.end(),
                       [&](const auto& each) { return each.second.asset.get() == &asset; });
}

void AssetStore::Keep(Shared<Asset> asset) {
    if (std::find(kept_.begin(), kept_.end(), asset) == kept_.end()) kept_.push_back(std::move(asset));
}

void AssetStore::ReleaseUnused() {
    const auto isUnused = [](const auto& each) { return each.second.asset.use_count() == 1; };
    while (std::erase_if(loaded_, isUnused) > 0) {  // one may have held another
    }
}

void AssetStore::Close() {
    for (const auto& [key, entry] : loaded_) {
        Asset& asset = *entry.asset;
        const TypeInfo* type = Types::Find(typeid(asset));
        if (!type) continue;
        type->VisitFields(type->fromAsset(asset),
                          [](const FieldInfo& field, void* value) { ReleaseAssets(*field.type, value); });
    }
}

}  // namespace engine
