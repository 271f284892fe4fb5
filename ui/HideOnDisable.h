#pragma once

#include "core/Game.h"
#include "engine/objects/Component.h"

namespace game {

// Closes its object together with what it stands on: when that opens again, this stays hidden until somebody shows it.
class HideOnDisable : public Component {
protected:
    void OnDisable() override;
};

}  // namespace game
