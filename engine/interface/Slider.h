#pragma once

#include "engine/interface/Arranged.h"
#include "engine/interface/Pointer.h"
#include "engine/objects/Component.h"
#include "engine/objects/Event.h"
#include "engine/objects/Ref.h"

namespace engine {

class Object;

// A value between two others, shown along its object's rectangle and set by a finger.
class Slider : public Component, public PointerHandler, public Arranged {
public:
    float value = 0;
    float least = 0, most = 1;
    bool wholeNumbers = false;
    bool isVertical = false;
    bool interactable = true;
    Event<float> onChange;  // when the value really is another one: at once from a finger, else before the next picture

    Ref<Object> bar;     // reaches from the start to the value: its upper anchor moves
    Ref<Object> handle;  // stands at the value: both its anchors move

    float Share() const;  // of the way from `least` to `most`

    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerMove(const PointerEvent& event) override;
    void OnPointerCancel() override;
    bool WantsDrag(Vector2 direction) const override;
    bool Arrange() override;

protected:
    void OnCreate() override;

private:
    float Fitting(float value) const;
    bool Tell();  // false when nobody has changed it

    float told_ = 0;
    float beforeTouch_ = 0;
};

}  // namespace engine
