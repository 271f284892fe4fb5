#pragma once

#include <memory>

namespace engine {

class Collider;
class Component;
class Object;

// Calls the handlers of components in their order. The frame drives it; objects report to it what changes.
class Lifecycle {
public:
    // An object's own flag, its parent or its components have changed: creates, enables and disables what follows.
    static void Refresh(Object& object);
    static void Refresh(Component& component);

    static void StartNew();  // OnStart of all that came up since
    static void FixedStep();
    static void Frame();
    static void LateFrame();
    static void Pause(bool paused);
    static void Meet(Object& object, Collider& other, bool enters);  // OnTriggerEnter, or OnTriggerExit

    static void DestroyLater(Object& object, float afterSeconds);
    static void DestroyLater(Component& component);
    static void DestroyNow(Object& object);
    static void DestroyNow(Component& component);
    static void DestroyDue();  // at the end of a frame; also frees what is gone already

    static void Reset();

private:
    static void SetFlags(Object& object, bool parentIsActive);
    static void Create(Component& component);
    static void Disable(Component& component);
    static void End(Component& component);
    template <class Call>
    static void Guarded(Component& component, const char* handler, Call call);
};

}  // namespace engine
