#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <typeindex>
#include <vector>

#include "engine/objects/Asset.h"
#include "engine/objects/Object.h"
#include "engine/time/Routine.h"

namespace engine {

// An object with everything below it, to make copies of: a file in assets/ that scenes and code Instantiate.
class Template : public Asset {
public:
    Object& Root() const { return *root_; }  // never active itself

private:
    friend class Resources;
    std::unique_ptr<Object> root_;
};

class TextAsset : public Asset {
public:
    std::string text;
};

// What comes with the game: everything in assets/, by its path there without ending, and by its kind. Loaded once, and
// shared from then on.
class Resources {
public:
    // Nothing when there is no such file of that kind; a broken one is logged as well.
    template <class T>
    static Shared<T> Load(std::string_view path) {
        return std::static_pointer_cast<T>(Load(path, typeid(T)));
    }
    static Shared<Asset> Load(std::string_view path, std::type_index kind);

    template <class T>
    static bool Exists(std::string_view path) {
        return Exists(path, typeid(T));
    }
    static bool Exists(std::string_view path, std::type_index kind);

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

    static void ReleaseUnused();            // forgets what only this cache still holds
    static void Keep(Shared<Asset> asset);  // for the whole run: something refers to it without holding it

    // A kind of asset says once how its files are read; the reader throws when one is broken. Authored records need
    // none: every described class derived from Asset is read from its .xml file.
    using Reader = std::function<Shared<Asset>(const std::string& file)>;
    static bool AddKind(std::type_index kind, std::vector<std::string> endings, Reader reader);

    static std::string Folder();  // assets/, wherever the game is installed

private:
    friend class Engine;
    static void Open(const std::string& folder);
    static Shared<Template> ReadTemplate(const std::string& file);
    static void Close();
};

}  // namespace engine
