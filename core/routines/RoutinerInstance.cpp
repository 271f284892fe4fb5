#include "core/routines/RoutinerInstance.h"

#include "engine/objects/Describe.h"

namespace game {

void RoutinerInstance::OnCreate() { object().KeepAcrossScenes(); }

Routine RoutinerInstance::ProcessWork(Routine work) { return StartRoutine(DestroyWhenComplete(std::move(work))); }

Routine RoutinerInstance::DestroyWhenComplete(Routine work) {
    co_yield work;  // an error ends only the work
    object().Destroy();
}

DESCRIBE(RoutinerInstance, BASE(Component))

}  // namespace game
