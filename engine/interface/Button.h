#pragma once

#include "engine/interface/Lens.h"
#include "engine/interface/Pointer.h"
#include "engine/objects/Component.h"
#include "engine/objects/Event.h"

namespace engine {

// Raises onClick when it is touched and let go. It gives way under the finger, with all that is on it.
class Button : public Component, public PointerHandler, public Lens {
public:
    Event<> onClick;
    bool interactable = true;

    // Laid over everything on it, by its state.
    Color normalColor;
    Color pressedColor{0.85f, 0.85f, 0.85f, 1};
    Color disabledColor{0.7f, 0.7f, 0.7f, 0.5f};

    virtual void Click();  // as if it had been touched; does nothing when it is not interactable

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
    float pressure_ = 0;    // follows the finger softly, 0 to 1
};

}  // namespace engine
