#include "engine/objects/Component.h"

#include "engine/objects/Lifecycle.h"
#include "engine/objects/Object.h"
#include "engine/time/Scheduler.h"

namespace engine {

void Component::SetEnabled(bool enabled) {
    if (enabled_ == enabled) return;
    enabled_ = enabled;
    Lifecycle::Refresh(*this);
}

bool Component::IsActive() const { return enabled_ && object_->IsActiveInHierarchy(); }

Routine Component::StartRoutine(Routine routine) {
    Scheduler::Start(*this, routine);
    return routine;
}

void Component::StopRoutine(const Routine& routine) { Scheduler::Stop(*this, routine); }
void Component::StopAllRoutines() { Scheduler::StopAllOf(*this); }
void Component::Destroy() { Lifecycle::DestroyLater(*this); }
void Component::DestroyNow() { Lifecycle::DestroyNow(*this); }

}  // namespace engine
