#pragma once

#include "engine/interface/Arranged.h"
#include "engine/interface/Button.h"
#include "engine/objects/Ref.h"

namespace engine {

class Object;

// A button that is on or off, and changes when it is clicked.
class Toggle : public Button, public Arranged {
public:
    bool isOn = false;
    Ref<Object> whenOn, whenOff;  // seen in that state only
    Event<bool> onChange;         // before the next picture, whoever has changed it

    void Click() override;
    bool Arrange() override;

protected:
    void OnCreate() override { told_ = isOn; }

private:
    bool told_ = false;
};

}  // namespace engine
