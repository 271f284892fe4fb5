#pragma once

#include "engine/time/Routine.h"

namespace engine {

class Component;

// Runs the routines of all components. Game code starts them through Component::StartRoutine.
class Scheduler {
public:
    static void Start(Component& owner, const Routine& routine);
    static void Stop(const Component& owner, const Routine& routine);
    static void StopAllOf(const Component& owner);

    // Continues every routine whose wait ends at this moment of the frame.
    enum class Moment { Frame, FixedStep, EndOfFrame };
    static void Run(Moment moment);

    static void Reset();
};

}  // namespace engine
