#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <typeindex>
#include <vector>

#include "engine/objects/Asset.h"
#include "engine/storage/FileSet.h"
#include "engine/storage/Resources.h"

namespace engine {

class TreeReader;

// Loads the assets of a folder or bundle when they are first asked for, and shares them from then on. Resources has
// one, and so has every Bundle.
class AssetStore : public std::enable_shared_from_this<AssetStore> {
public:
    explicit AssetStore(const std::string& path) : files_(path) {}

    // Nothing when there is no such asset of that kind; a broken one is logged as well.
    Shared<Asset> Load(std::string_view path, std::type_index kind);
    // The same bit by bit: to be called until the progress is 1.
    struct Part {
        Shared<Asset> asset;
        float progress = 1;
    };
    Part LoadMore(std::string_view path, std::type_index kind);

    std::string FileOf(std::string_view path, std::type_index kind);
    std::vector<std::string> Paths() const;  // of all its assets, as they are stored
    std::vector<std::string> Paths(std::string_view folder, std::type_index kind) const;  // of one kind, sorted

    bool Holds(const Asset& asset) const;
    void Keep(Shared<Asset> asset);
    const std::vector<Shared<Asset>>& Kept() const { return kept_; }
    void ReleaseUnused();
    void Close();  // when the game ends: clears the fields of records, which may hold each other in a circle

    // The store that is loading an asset right now, if any: what the asset refers to is looked for there first.
    static AssetStore* Reading();

    static bool AddKind(std::type_index kind, std::vector<std::string> endings, Resources::Reader reader);
    static bool AddBuiltIn(std::type_index kind, std::string path, std::function<Shared<Asset>()> make);
    static std::vector<std::type_index> KindsOf(const std::string& ending);  // that a file with this ending can hold

private:
    struct Entry {
        Shared<Asset> asset;        // empty while its file is read
        Shared<TreeReader> fields;  // of a template, until all are read
    };

    Entry* Find(std::string_view path, std::type_index kind);
    void Read(Entry& entry, const std::string& file, std::type_index kind);

    FileSet files_;
    std::map<std::pair<std::type_index, std::string>, Entry> loaded_;  // authored records stand under Asset
    std::vector<Shared<Asset>> kept_;
};

}  // namespace engine
