#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/objects/Ref.h"
#include "engine/storage/AssetLoad.h"

namespace engine {

class AssetStore;

// Assets that came after the game did: a folder laid out like assets/, usually packed into one file. What they refer to
// is looked for among them first, and then in assets/.
class Bundle : public Tracked {
public:
    // The same path gives the bundle that is open already. Absent, and logged, when it can't be read. Nothing is loaded
    // yet, so this takes no time.
    static Ref<Bundle> Open(const std::string& path);
    static void Pack(const std::string& folder, const std::string& file);  // makes one

    const std::string& Name() const { return name_; }  // of its file
    std::vector<std::string> AssetNames() const;       // paths without ending, in the order of the file

    // By the name above, or the end of it: "maps/tutorial" is also "tutorial". Nothing when there is none of that kind.
    template <class T>
    Shared<T> Load(std::string_view name) const {
        return std::static_pointer_cast<T>(Load(name, typeid(T)));
    }
    template <class T>
    Shared<Loading<T>> LoadInBackground(std::string_view name) const {
        const auto load = std::make_shared<Loading<T>>(assets_, PathOf(name, typeid(T)), typeid(T));
        AssetLoad::Start(load);
        return load;
    }

    // Closes it, so that it reads as absent. Its assets live on with whoever holds them. Templates that those only
    // refer to go now, or else stay for the whole run.
    void Unload(bool withAssets);

    explicit Bundle(const std::string& path);  // for Open

private:
    friend class Resources;
    static void UnloadAll();
    Shared<Asset> Load(std::string_view name, std::type_index kind) const;
    std::string PathOf(std::string_view name, std::type_index kind) const;

    std::string path_, name_;
    Shared<AssetStore> assets_;
};

}  // namespace engine
