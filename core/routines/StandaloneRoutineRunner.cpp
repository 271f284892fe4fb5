#include "core/routines/StandaloneRoutineRunner.h"

#include "core/routines/RoutinerInstance.h"
#include "engine/objects/Object.h"

namespace game {

Routine StandaloneRoutineRunner::Run(Routine routine) {
    return Object::Create("Routine").Add<RoutinerInstance>().ProcessWork(std::move(routine));
}

}  // namespace game
