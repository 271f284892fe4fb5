#pragma once

#include <string>

#include "core/Game.h"
#include "engine/objects/Component.h"

namespace game {

// Covers the screen while the next scene comes. Whoever shows the next scene takes it down.
class SceneLoading : public Component {
public:
    static SceneLoading& Instance();

    void StartLoading();
    void ShowCustomLoadingText(std::string text);  // in place of the percentage
    void EndLoading();
};

}  // namespace game
