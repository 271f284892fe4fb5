#pragma once

#include <cstddef>
#include <memory>
#include <vector>

#include "content/loading/ObjectSource.h"

namespace game {

// Asks one source after the other, until one has the thing:
//
//     Routine load = ObjectLoader::Create(*this).Add<ResourcesSource>("chars/juno").Load<ISinger>();
class ObjectLoader {
public:
    static ObjectLoader Create(Component& host) { return ObjectLoader(host); }

    ObjectLoader& Add(Shared<IObjectSource> source);
    template <class Source, class... Arguments>
    ObjectLoader& Add(Arguments&&... arguments) {
        return Add(std::make_shared<Source>(std::forward<Arguments>(arguments)...));
    }

    // Yields waits, and at the end always one LoadedObjectResult or LoadFailedResult.
    Routine Load(ObjectKind kind) const { return Ask(sources_, 0, kind); }
    template <class T>
    Routine Load() const {
        return Load(ObjectKind::Of<T>());
    }
    Routine LoadObject() const { return Load<Template>(); }
    template <class T>
    Routine LoadAt(std::size_t index) const {  // without the sources before that one
        return Ask(sources_, index, ObjectKind::Of<T>());
    }

    // The same on the host, for a caller that has no routine: calls one of the two, once.
    template <class T>
    void Load(IObjectSource::OnLoaded onSuccess, Action onFailed) const {
        Start(Load<T>(), std::move(onSuccess), std::move(onFailed));
    }
    void LoadObject(IObjectSource::OnLoaded onSuccess, Action onFailed) const {
        Load<Template>(std::move(onSuccess), std::move(onFailed));
    }

private:
    using Sources = std::vector<Shared<IObjectSource>>;

    explicit ObjectLoader(Component& host) : host_(host) {}
    static Routine Ask(Sources sources, std::size_t index, ObjectKind kind);
    void Start(Routine load, IObjectSource::OnLoaded onSuccess, Action onFailed) const;

    Sources sources_;
    Ref<Component> host_;
};

}  // namespace game
