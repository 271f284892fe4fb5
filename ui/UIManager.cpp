/*
 * Fires the menu's closing trigger and activates gameUI in the same call, without awaiting the
 * animation.
 */
#include "ui/UIManager.h"

#include "engine/objects/Describe.h"

namespace game {

void UIManager::CloseMenu() {
    menuAnim->SetTrigger("Close");
    gameUI->SetActive(true);
}

DESCRIBE(UIManager, BASE(Component) FIELDS(HUDPanel, menuAnim, gameUI, bestScoreText) HANDLERS(CloseMenu, ShowHUD))

}  // namespace game
