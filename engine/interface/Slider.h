#pragma once

#include "engine/interface/Arranged.h"
#include "engine/interface/Pointer.h"
#include "engine/objects/Component.h"
#include "engine/objects/Event.h"
#include "engine/objects/Ref.h"

namespace engine {

class Object;

// A value between `least` and `most`, which a finger sets along its object's rectangle.
class Slider : public Component, public PointerHandler, public Arranged {
public:
    float value = 0;
    float least = 0, most = 1;
    bool wholeNumbers = false;
    bool isVertical = false;
    bool interactable = true;
    Event<float> onChange;  // at once when a finger changes the value, before the next picture when code does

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
    bool Report();  // raises onChange if the value has changed, and returns whether it has

    float reported_ = 0;
    float beforeTouch_ = 0;
};

}  // namespace engine
