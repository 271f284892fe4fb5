#include "ui/DoTrigger.h"

#include "engine/objects/Describe.h"

namespace game {

void TriggerAll(std::vector<Ref<DoTrigger>> triggers) {
    for (const Ref<DoTrigger>& each : triggers) {
        if (each) each->Trigger();
    }
}

DESCRIBE(DoTrigger, BASE(Component) HANDLERS(Trigger))

}  // namespace game
