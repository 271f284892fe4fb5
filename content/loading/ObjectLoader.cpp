#include "content/loading/ObjectLoader.h"

#include "core/DevLog.h"
#include "engine/base/Log.h"

namespace game {
namespace {

Routine Report(Routine load, IObjectSource::OnLoaded onSuccess, Action onFailed) {
    while (load.Advance() && !load.Current<LoadFailedResult>()) {
        if (const auto* loaded = load.Current<LoadedObjectResult>()) {
            if (onSuccess) onSuccess(*loaded);
            co_return;
        }
        co_yield load.Current();
    }
    if (onFailed) onFailed();
}

}  // namespace

ObjectLoader& ObjectLoader::Add(Shared<IObjectSource> source) {
    sources_.push_back(std::move(source));
    return *this;
}

Routine ObjectLoader::Ask(Sources sources, ObjectKind kind) {
    std::size_t failures = 0;
    for (const auto& source : sources) {
        Routine load = source->Load(kind);
        while (load.Advance()) {
            if (load.Current<LoadedObjectResult>()) {
                co_yield load.Current();
                co_return;
            }
            if (load.Current<LoadFailedResult>()) {
                ++failures;
            } else {
                co_yield NextFrame{};
            }
        }
    }
    if (failures < sources.size()) co_return;
    Log::Error("LOAD OBJECT FAILED");
    co_yield LoadFailedResult{};
}

void ObjectLoader::Start(Routine load, IObjectSource::OnLoaded onSuccess, Action onFailed) const {
    DevLog::Log("START LOAD OBJECT: ", sources_.size());
    host_->StartRoutine(Report(std::move(load), std::move(onSuccess), std::move(onFailed)));
}

}  // namespace game
