#pragma once

#include <optional>

#include "core/Game.h"
#include "engine/objects/Component.h"

namespace game {

// For the button that leads back: a phone's back key taps it. As with a finger, nothing happens while something lies
// over it. It can also be the backdrop of a panel, which is free beside that.
class BackKey : public Component {
public:
    static constexpr int finger = -1;  // that it taps with: no device has this one

    bool IsInReach() const { return FreePlace().has_value(); }  // nothing lies over it

protected:
    void OnFrame() override;

private:
    std::optional<Vector2> FreePlace() const;  // where a finger would touch it
};

}  // namespace game
