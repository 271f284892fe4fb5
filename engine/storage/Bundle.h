#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/objects/Ref.h"
#include "engine/storage/AssetLoad.h"

namespace engine {

class AssetStore;

// Assets that are downloaded later than the game: a folder laid out like assets/, usually packed into one file. What
// they refer to is looked for in the bundle first, and then in assets/. So is what their objects ask for later, with
// Load and LoadInBackground of Resources, but only as long as the bundle is open.
class Bundle : public Tracked {
public:
    // Loads no assets yet, and so takes no time. The same path gives the same bundle again while it is open. Absent,
    // with a log line, when the file can't be read.
    static Ref<Bundle> Open(const std::string& path);

    // Makes a bundle file of a folder, or of what has one of these names there; see FileSet::Pack.
    static void Pack(const std::string& folder, const std::string& file, const std::vector<std::string>& names = {});

    const std::string& Name() const { return name_; }  // of its file
    std::vector<std::string> AssetNames() const;       // paths without ending, in the order of the file

    // By its full name or the end of that: "maps/tutorial" or "tutorial". Nothing when there is none of that kind.
    template <class T>
    Shared<T> Load(std::string_view name) const {
        return std::static_pointer_cast<T>(Load(name, typeid(T)));
    }
    Shared<Asset> Load(std::string_view name, std::type_index kind) const;
    template <class T>
    Shared<Loading<T>> LoadInBackground(std::string_view name) const {
        return Loading<T>::Start(assets_, PathOf(name, typeid(T)));
    }

    template <class T>
    bool Has(std::string_view name) const {  // a file for it, which may be broken
        return Has(name, typeid(T));
    }
    bool Has(std::string_view name, std::type_index kind) const;

    // Closes the bundle: references to it read as absent. Assets that somebody holds stay as they are. Templates that
    // these only refer to by a Ref are destroyed if `withAssets`, and otherwise stay until the game ends.
    void Unload(bool withAssets);

    explicit Bundle(const std::string& path);  // for Open

private:
    friend class Resources;
    static void UnloadAll();
    std::string PathOf(std::string_view name, std::type_index kind) const;

    std::string path_, name_;
    Shared<AssetStore> assets_;
};

}  // namespace engine
