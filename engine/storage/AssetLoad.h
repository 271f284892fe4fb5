#pragma once

#include <memory>
#include <string>
#include <typeindex>

#include "engine/objects/Asset.h"
#include "engine/time/Routine.h"

namespace engine {

class AssetStore;

// An asset that is read piece by piece while the game goes on.
class AssetLoad : public Operation {
public:
    // What loading in the background may take of a frame, so that what plays meanwhile stays smooth.
    static constexpr float secondsPerFrame = 0.006f;

    AssetLoad(const Shared<AssetStore>& store, std::string_view path, std::type_index kind)
        : store_(store), path_(path), kind_(kind) {}

    bool IsDone() const override { return progress_ == 1; }
    float Progress() const { return progress_; }  // from 0

protected:
    Shared<Asset> asset_;

private:
    friend class Bundle;
    friend class Resources;
    static void Start(const Shared<AssetLoad>& load);
    static void GoOn();  // once a frame
    static void DropAll();

    std::weak_ptr<AssetStore> store_;  // may go meanwhile, with its bundle
    std::string path_;
    std::type_index kind_;
    float progress_ = 0;
};

template <class T>
class Loading : public AssetLoad {
public:
    using AssetLoad::AssetLoad;
    Shared<T> Result() const { return IsDone() ? std::static_pointer_cast<T>(asset_) : nullptr; }  // or nothing
};

}  // namespace engine
