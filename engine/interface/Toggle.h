#pragma once

#include "engine/interface/Arranged.h"
#include "engine/interface/Button.h"
#include "engine/objects/Ref.h"

namespace engine {

class Object;

// A button that is on or off; every click changes it.
class Toggle : public Button, public Arranged {
public:
    bool isOn = false;
    Ref<Object> whenOn, whenOff;  // each is active in that state only
    Event<bool> onChange;         // raised before the next picture, also when code has changed it

    void Click() override;
    bool Arrange() override;

protected:
    void OnCreate() override { reported_ = isOn; }

private:
    bool reported_ = false;
};

}  // namespace engine
