#pragma once

#include "core/Singleton.h"
#include "engine/animation/Animator.h"
#include "engine/interface/Text.h"

namespace game {

// Leads from a menu that lies over a game to the game.
class UIManager : public Singleton<UIManager> {
public:
    Ref<Animator> menuAnim;  // with a trigger "Close"
    Ref<Object> gameUI;      // shown once the menu closes

    void CloseMenu();

    // Scene files may set and call these; they have no effect.
    Ref<Object> HUDPanel;
    Ref<Text> bestScoreText;
    void ShowHUD(int) {}
};

}  // namespace game
