#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <type_traits>
#include <typeindex>
#include <vector>

#include "engine/objects/Asset.h"
#include "engine/storage/AssetLoad.h"
#include "engine/storage/Template.h"

namespace engine {

class TextAsset : public Asset {
public:
    std::string text;
};

// What comes with the game: everything in assets/, by its path there without ending, and by its kind. Loaded once, and
// shared from then on. What stands inside of a file is named behind a "#": "characters/lumi/moves#Idle".
class Resources {
public:
    // Nothing when there is no such file of that kind; a broken one is logged as well.
    template <class T>
    static Shared<T> Load(std::string_view path) {
        return std::static_pointer_cast<T>(Load(path, typeid(T)));
    }
    static Shared<Asset> Load(std::string_view path, std::type_index kind);

    // The same while the game goes on: co_yield it, and look at its Result.
    template <class T>
    static Shared<Loading<T>> LoadInBackground(std::string_view path) {
        return Loading<T>::Start(Store(), path);
    }

    // Both for an object that asks while it lives: what came with it in a bundle is found before that of the game.
    template <class T>
    static Shared<T> Load(std::string_view path, const Object& asking) {
        return std::static_pointer_cast<T>(Load(path, typeid(T), asking));
    }
    static Shared<Asset> Load(std::string_view path, std::type_index kind, const Object& asking);
    template <class T>
    static Shared<Loading<T>> LoadInBackground(std::string_view path, const Object& asking) {
        return Loading<T>::Start(StoreFor(asking, path, typeid(T)), path);
    }

    template <class T>
    static bool Exists(std::string_view path) {
        return Exists(path, typeid(T));
    }
    static bool Exists(std::string_view path, std::type_index kind) { return !FileOf(path, kind).empty(); }

    // All of one kind in a folder, by name.
    template <class T>
    static std::vector<Shared<T>> LoadAll(std::string_view folder) {
        std::vector<Shared<T>> all;
        for (const std::string& path : List(folder, typeid(T))) {
            if (auto one = Load<T>(path)) all.push_back(std::move(one));
        }
        return all;
    }
    static std::vector<std::string> List(std::string_view folder, std::type_index kind);

    static void ReleaseUnused();            // at the end of the frame, frees the assets that nobody holds
    static void Keep(Shared<Asset> asset);  // until the game ends: something refers to it by a Ref

    // Adds a kind of asset: the endings of its files, and how one is read; the reader throws when it is broken.
    // Authored records need none: every described class derived from Asset is read from its .xml file.
    using Reader = std::function<Shared<Asset>(const std::string& file)>;
    static bool AddKind(std::type_index kind, std::vector<std::string> endings, Reader reader);

    // An asset that is made by code, when it is first asked for, and kept from then on.
    template <class Make>
    static auto Once(Make make) {
        static_assert(std::is_class_v<Make>, "a lambda: each is of its own type, and so has its own asset");
        static std::weak_ptr<typename decltype(make())::element_type> known;
        auto asset = known.lock();
        if (!asset) {
            asset = make();
            Keep(asset);
            known = asset;
        }
        return asset;
    }

    // Adds an asset that is made by code, under a path as if there were such a file.
    static bool AddBuiltIn(std::type_index kind, std::string path, std::function<Shared<Asset>()> make);

    static std::string Folder();                           // assets/, wherever the game is installed
    static std::string FileBeside(std::string_view name);  // beside that folder: settings of a release
    static std::string FileOf(std::string_view path, std::type_index kind);  // nothing when there is none

private:
    friend class Bundle;
    friend class Engine;
    static void Open(const std::string& folder);
    static void EndFrame();
    static void Close();
    static const Shared<AssetStore>& Store();
    static Shared<AssetStore> StoreFor(const Object& asking, std::string_view path, std::type_index kind);
};

}  // namespace engine
