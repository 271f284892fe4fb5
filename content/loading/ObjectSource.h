#pragma once

#include <functional>
#include <string_view>
#include <type_traits>
#include <typeindex>

#include "core/Game.h"
#include "engine/storage/Bundle.h"
#include "engine/storage/Template.h"

namespace game {

// What the routine that loads something yields at its end: the thing, or that it can't be had. Everything that it
// yields before is a wait, to be yielded on:
//
//     Routine load = character->LoadModel(*this);
//     while (load.Advance()) {
//         if (const auto* loaded = load.Current<LoadedObjectResult>()) Show(*loaded->Get<Character>());
//         co_yield load.Current();
//     }
struct LoadedObjectResult {
    Shared<Asset> Object;  // a template, unless another kind of asset was asked for

    // A component of the template's root, or the asset itself. It goes when nobody holds the Object any more; if only a
    // Ref is to point into it from now on, hand the Object to Resources::Keep.
    template <class T>
    Found<T> Get() const {
        if constexpr (std::is_base_of_v<Asset, T>) {
            return dynamic_cast<T*>(Object.get());
        } else {
            auto* found = dynamic_cast<Template*>(Object.get());
            return found ? found->Root().template Get<T>() : nullptr;
        }
    }
};
struct LoadFailedResult {};

// What is asked for: an asset of a type, or a template whose root has a component (or interface) of a type.
struct ObjectKind {
    std::type_index asset;
    bool (*fits)(const LoadedObjectResult& loaded);

    template <class T>
    static ObjectKind Of() {
        const auto fits = [](const LoadedObjectResult& loaded) { return loaded.Get<T>() != nullptr; };
        if constexpr (std::is_base_of_v<Asset, T>) {
            return {typeid(T), fits};
        } else {
            return {typeid(Template), fits};
        }
    }

    // The thing of this kind with that name in the bundle, whatever its case, or else the first whose path contains it.
    // Empty without one.
    LoadedObjectResult FindIn(const Bundle& bundle, std::string_view name) const;
    bool MayBeIn(const Bundle& bundle, std::string_view name) const;  // the same without loading it
};

// A place where characters and the like can be found. Nothing is kept: every call loads again, and bundles are closed
// once the thing is loaded. What it asks Resources for while it lives has to be in assets/.
class IObjectSource {
public:
    using OnLoaded = std::function<void(const LoadedObjectResult&)>;  // may be empty

    virtual ~IObjectSource() = default;

    // The routine doesn't refer to the source, and looks at every step whether it can go on: it may be advanced before
    // the wait that it has yielded is over. It may end without an outcome, which is a failure, too.
    virtual Routine Load(ObjectKind kind) const = 0;

    // Calls one of the two right before the same outcome is yielded.
    template <class T>
    Routine Load(OnLoaded onSuccess = {}, Action onFailed = {}) const {
        return Report(Load(ObjectKind::Of<T>()), std::move(onSuccess), std::move(onFailed));
    }
    Routine LoadObject(OnLoaded onSuccess = {}, Action onFailed = {}) const {
        return Load<Template>(std::move(onSuccess), std::move(onFailed));
    }

    static Routine Report(Routine load, OnLoaded onSuccess, Action onFailed);  // the same with any such routine
};

}  // namespace game
