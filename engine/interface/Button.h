#pragma once

#include "engine/interface/Lens.h"
#include "engine/interface/Pointer.h"
#include "engine/objects/Component.h"
#include "engine/objects/Event.h"

namespace engine {

// Raises onClick when a finger comes down on it and is lifted there. While it is pressed it is drawn a little smaller,
// with everything on it.
class Button : public Component, public PointerHandler, public Lens {
public:
    Event<> onClick;
    bool interactable = true;

    // The colours of everything on it are multiplied by one of these.
    Color normalColor;
    Color pressedColor{0.85f, 0.85f, 0.85f, 1};
    Color disabledColor{0.7f, 0.7f, 0.7f, 0.5f};

    virtual void Click();  // as a finger does; nothing happens when it is not interactable

    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerMove(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent& event) override;
    void OnPointerCancel() override;
    void Apply(View& view, const Painter& painter) const override;

protected:
    void OnFrame() override;
    void OnDisable() override;

private:
    bool isPressed_ = false;
    float pressedFor_ = 0;  // seconds
    float pressure_ = 0;    // how far it looks pressed, 0 to 1
};

}  // namespace engine
