#pragma once

#include <memory>
#include <string>
#include <typeindex>

#include "engine/objects/Asset.h"
#include "engine/time/Routine.h"

namespace engine {

class AssetStore;

// An asset that is loaded bit by bit while the game goes on. Resources and Bundle start it.
class AssetLoad : public Operation {
public:
    // How long loading may take in each frame, so that the game stays smooth meanwhile.
    static constexpr float secondsPerFrame = 0.006f;

    AssetLoad(const Shared<AssetStore>& store, std::string_view path, std::type_index kind)
        : store_(store), path_(path), kind_(kind) {}

    bool IsDone() const override { return progress_ == 1; }
    float Progress() const { return progress_; }  // from 0

protected:
    static void Start(const Shared<AssetLoad>& load);
    Shared<Asset> asset_;

private:
    friend class Resources;
    static void GoOn();  // once a frame
    static void DropAll();

    std::weak_ptr<AssetStore> store_;  // gone when its bundle is unloaded meanwhile
    std::string path_;
    std::type_index kind_;
    float progress_ = 0;
};

template <class T>
class Loading : public AssetLoad {
public:
    using AssetLoad::AssetLoad;
    static Shared<Loading> Start(const Shared<AssetStore>& store, std::string_view path) {
        const auto load = std::make_shared<Loading>(store, path, typeid(T));
        AssetLoad::Start(load);
        return load;
    }

    // Nothing before it is done, or when there is no such asset.
    Shared<T> Result() const { return IsDone() ? std::static_pointer_cast<T>(asset_) : nullptr; }
};

}  // namespace engine
