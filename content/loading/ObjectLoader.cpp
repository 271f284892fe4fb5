#include "content/loading/ObjectLoader.h"

#include "core/DevLog.h"
#include "engine/base/Log.h"
#include "engine/time/Workers.h"

namespace game {

ObjectLoader& ObjectLoader::Add(Shared<IObjectSource> source) {
    sources_.push_back(std::move(source));
    return *this;
}

Routine ObjectLoader::Ask(Sources sources, std::size_t index, ObjectKind kind) {
    for (; index < sources.size(); ++index) {
        Routine load = sources[index]->Load(kind);
        while (load.Advance() && !load.Current<LoadFailedResult>()) {
            if (load.Current<LoadedObjectResult>()) {
                while (Workers::AreBusy()) co_yield NextFrame{};  // its pictures are still being drawn
                co_yield load.Current();
                co_return;
            }
            co_yield NextFrame{};
        }
    }
    Log::Info("LOAD OBJECT FAILED");  // each source has said why
    co_yield LoadFailedResult{};
}

void ObjectLoader::Start(Routine load, IObjectSource::OnLoaded onSuccess, Action onFailed) const {
    DevLog::Log("START LOAD OBJECT: ", sources_.size());
    host_->StartRoutine(IObjectSource::Report(std::move(load), std::move(onSuccess), std::move(onFailed)));
}

}  // namespace game
