#pragma once

#include <vector>

#include "core/Game.h"
#include "engine/objects/Object.h"

namespace game {

// A panel, and what comes and goes with it.
class ObjectDisplayController : public Component {
public:
    std::vector<Ref<Object>> listObjectsEnable;   // shown with it
    std::vector<Ref<Object>> listObjectsDisable;  // hidden meanwhile; shown again even if they were not before

    void Show();
    void Hide();
};

}  // namespace game
