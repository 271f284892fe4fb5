#include "ui/LogicTrigger.h"

#include "engine/objects/Describe.h"

namespace game {

void LogicTrigger::Trigger() { onTrigger.Raise(); }
void LogicTrigger::OnEnable() { onEnableEvent.Raise(); }
void LogicTrigger::OnStart() { onStart.Raise(); }
void LogicTrigger::OnDisable() { onDisableEvent.Raise(); }
void LogicTrigger::OnDestroy() { onDestroyEvent.Raise(); }

DESCRIBE(LogicTrigger, BASE(DoTrigger) FIELDS(onTrigger, onStart, onEnableEvent, onDisableEvent, onDestroyEvent))

}  // namespace game
