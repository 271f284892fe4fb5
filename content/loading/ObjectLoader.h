#pragma once

#include <memory>
#include <vector>

#include "content/loading/ObjectSource.h"

namespace game {

// Asks one source after the other, until one has the thing:
//
//     co_yield ObjectLoader::Create(*this).Add<ResourcesSource>("chars/juno").Load<ISinger>();
class ObjectLoader {
public:
    static ObjectLoader Create(Component& host) { return ObjectLoader(host); }

    ObjectLoader& Add(Shared<IObjectSource> source);
    template <class Source, class... Arguments>
    ObjectLoader& Add(Arguments&&... arguments) {
        return Add(std::make_shared<Source>(std::forward<Arguments>(arguments)...));
    }

    // Yields waits, and at the end one LoadedObjectResult or LoadFailedResult (or none of both, which is a failure,
    // too).
    template <class T>
    Routine Load() const {
        return Run(sources_, ObjectKind::Of<T>());
    }
    Routine LoadObject() const { return Load<Template>(); }

    // The same on the host, for a caller that has no routine.
    template <class T>
    void Load(IObjectSource::OnLoaded onSuccess, Action onFailed) const {
        Start(ObjectKind::Of<T>(), std::move(onSuccess), std::move(onFailed));
    }

private:
    using Sources = std::vector<Shared<IObjectSource>>;

    explicit ObjectLoader(Component& host) : host_(host) {}
    static Routine Run(Sources sources, ObjectKind kind);
    void Start(ObjectKind kind, IObjectSource::OnLoaded onSuccess, Action onFailed) const;

    Sources sources_;
    Ref<Component> host_;
};

}  // namespace game
