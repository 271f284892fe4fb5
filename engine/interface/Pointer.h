#pragma once

#include "engine/base/Math.h"

namespace engine {

class Object;

// Where a finger, or the mouse, is on an object of the interface.
struct PointerEvent {
    int finger;
    Vector2 place;  // in the object's own units, from its pivot
    Vector2 moved;  // since the finger came down, in the same units
    bool isInside;  // of the object's rectangle
};

// A component that reacts to fingers derives from this as well. A touch goes to the topmost object under the finger or,
// if that has no such component, to the nearest of its parents that has one. From then on that object gets all that the
// finger does, also outside of its rectangle, until the finger is lifted or given to another object.
class PointerHandler {
public:
    virtual ~PointerHandler() = default;

    virtual void OnPointerDown(const PointerEvent& event) {}
    virtual void OnPointerMove(const PointerEvent& event) {}
    virtual void OnPointerUp(const PointerEvent& event) {}
    virtual void OnPointerCancel() {}  // the finger was given to another object, or the system ended the touch

    // Whether the component takes over a finger that starts to move in this direction. The touched object is asked
    // first, then its parents.
    virtual bool WantsDrag(Vector2 direction) const { return false; }
    // Whether the component takes every touch on what is inside of it, as a rolling list does, to stop.
    virtual bool WantsTouchInside() const { return false; }
};

// Brings the touches of each frame to the interface, and the mouse wheel.
class Pointer {
public:
    // What takes a touch at this point. Where it is nothing, the world behind the interface gets it.
    static Object* TopMostAt(Vector2 pixel);

    // The mouse wheel: moves the nearest list that has more to show above or below or, without one, to the sides. Away
    // from the player, which are positive notches, leads to its beginning.
    static void Roll(Vector2 pixel, float notches);

private:
    friend class Engine;
    static void Deliver();
    static void Close();
};

}  // namespace engine
