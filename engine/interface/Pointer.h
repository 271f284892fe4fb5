#pragma once

#include "engine/base/Math.h"

namespace engine {

// A finger, or the mouse, on an element of the interface.
struct PointerEvent {
    int finger;
    Vector2 place;  // in the measure of the element's object, from its pivot
    Vector2 moved;  // since the finger came down, in the same measure
    bool isInside;  // over the rectangle
};

// What a component of the interface can be told about fingers: it derives from this as well. A touch goes to the
// top-most visible thing under the finger, and there to the components of the nearest object, outwards, that has some
// of this kind. They keep the finger until it is lifted, also outside of their rectangle, or until it is taken from
// them.
class PointerHandler {
public:
    virtual ~PointerHandler() = default;

    virtual void OnPointerDown(const PointerEvent& event) {}
    virtual void OnPointerMove(const PointerEvent& event) {}
    virtual void OnPointerUp(const PointerEvent& event) {}
    virtual void OnPointerCancel() {}  // taken away: by a scroll area around it, or by the system

    // Whether a finger that moves on like this belongs to the component. Asked outwards from the touched object.
    virtual bool WantsDrag(Vector2 direction) const { return false; }
    // Whether a touch on anything inside is meant for the component, as one that stops a rolling list.
    virtual bool WantsTouchInside() const { return false; }
};

// Brings the touches of each frame to the interface.
class Pointer {
public:
    // Whether something of the interface takes the touches there, so that nothing behind it gets them.
    static bool Covers(Vector2 pixel);

private:
    friend class Engine;
    static void Deliver();
    static void Close();
};

}  // namespace engine
