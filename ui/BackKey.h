#pragma once

#include "core/Game.h"
#include "engine/objects/Component.h"

namespace game {

// For the button that leads back: a phone's back key taps it. As with a finger, nothing happens while something lies
// over it.
class BackKey : public Component {
public:
    bool IsInReach() const;  // nothing lies over it

protected:
    void OnFrame() override;
};

}  // namespace game
