#pragma once

#include "engine/objects/Event.h"
#include "ui/DoTrigger.h"

namespace game {

// Lets a scene file say what happens when it is set off, and at each point of its object's life:
//
//     <LogicTrigger onStart="Ads/Init(true)"/>
class LogicTrigger : public DoTrigger {
public:
    Event<> onTrigger;
    Event<> onStart;
    Event<> onEnableEvent;
    Event<> onDisableEvent;
    Event<> onDestroyEvent;

    void Trigger() override;

protected:
    void OnEnable() override;
    void OnStart() override;
    void OnDisable() override;
    void OnDestroy() override;
};

}  // namespace game
