#include "core/routines/RoutineFunction.h"

#include "core/routines/DelayedAction.h"
#include "engine/objects/Describe.h"

namespace game {

void RoutineFunction::PlayAfterTime(float seconds, Action action) {
    StartRoutine(DelayedAction::Run(seconds, std::move(action)));
}

DESCRIBE(RoutineFunction, BASE(Component))

}  // namespace game
