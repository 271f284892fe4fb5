/*
 * Passes a component's requests on to Lifecycle and Scheduler, after the checks that its own flags
 * and its object allow.
 */
#include "engine/objects/Component.h"

#include "engine/base/Log.h"
#include "engine/objects/Lifecycle.h"
#include "engine/objects/Object.h"
#include "engine/objects/Types.h"
#include "engine/time/Scheduler.h"

namespace engine {

void Component::SetEnabled(bool enabled) {
    if (enabled_ == enabled) return;
    enabled_ = enabled;
    Lifecycle::Refresh(*this);
}

bool Component::IsActive() const { return enabled_ && object_->IsActiveInHierarchy(); }

Routine Component::StartRoutine(Routine routine) {
    // enabled_ is not asked, so a disabled component can start a routine as long as its object is
    // active.
    if (object_->IsActiveInHierarchy() && !destroying_) {
        Scheduler::Start(*this, routine);
    } else {
        Log::Warning("{0} of \"{1}\" can't run a routine: it is destroyed, or its object is not active", type_->name,
                     object_->name);
        // A refused routine is stopped, so that the caller doesn't get back one that still waits
        // for its first step.
        routine.Stop();
    }
    return routine;
}

void Component::StopRoutine(const Routine& routine) { Scheduler::Stop(*this, routine); }
void Component::StopAllRoutines() { Scheduler::StopAllOf(*this); }
void Component::Destroy() { Lifecycle::DestroyLater(*this); }
void Component::DestroyNow() { Lifecycle::DestroyNow(*this); }

}  // namespace engine
