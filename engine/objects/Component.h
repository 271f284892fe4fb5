#pragma once

#include "engine/objects/Ref.h"
#include "engine/time/Routine.h"

namespace engine {

class Collider;
class Object;
struct TypeInfo;

// What an object can do. A derived class overrides the handlers that it needs; they are called in the order in which
// they stand here, on the main thread only. An error that leaves a handler is logged and stops nothing else.
class Component : public Tracked {
public:
    Object& object() const { return *object_; }
    const TypeInfo& Type() const { return *type_; }

    // A disabled component gets no frames and is not drawn.
    void SetEnabled(bool enabled);
    bool IsEnabled() const { return enabled_; }
    bool IsActive() const;  // enabled, on an object that is active with all its parents

    // Runs the routine's first step at once, and the others until it ends, is stopped, or this component's object is
    // deactivated or destroyed.
    Routine StartRoutine(Routine routine);
    void StopRoutine(const Routine& routine);
    void StopAllRoutines();

    // At the end of the frame; or now, after which every reference reads as absent.
    void Destroy();
    void DestroyNow();

protected:
    virtual void OnCreate() {}     // once, when the object is first active: fields and children are there
    virtual void OnEnable() {}     // right after, and again at every activation
    virtual void OnStart() {}      // once, before the first frame
    virtual void OnFixedStep() {}  // at Time::FixedStep intervals
    virtual void OnFrame() {}
    virtual void OnLateFrame() {}  // after every OnFrame, routine and tween of the frame
    virtual void OnDisable() {}
    virtual void OnDestroy() {}  // only if OnCreate ran

    virtual void OnPause(bool paused) {}             // the application goes to the background, or comes back
    virtual void OnTriggerEnter(Collider& other) {}  // another object's meets one of this object's: see Collider.h
    virtual void OnTriggerExit(Collider& other) {}

private:
    friend class Lifecycle;
    friend class Object;
    friend class TreeBuilder;
    template <class T>
    friend struct HandlersOf;

    Object* object_ = nullptr;
    const TypeInfo* type_ = nullptr;
    bool enabled_ = true;
    bool created_ = false;
    bool active_ = false;  // between OnEnable and OnDisable
    bool started_ = false;
    bool destroying_ = false;
};

}  // namespace engine
