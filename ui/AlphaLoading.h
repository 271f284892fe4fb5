#pragma once

#include <string>

#include "core/Game.h"
#include "engine/objects/Component.h"

namespace game {

// Dims the screen for a short wait inside a scene.
class AlphaLoading : public Component {
public:
    static AlphaLoading& Instance();

    void StartLoading(float seconds);
    void ShowCustomLoadingText(std::string text);  // in place of the percentage
    void EndLoading(float seconds);                // and goes away
};

}  // namespace game
