#include "menus/achievements/AchievementCenterController.h"

#include "core/analytics/GameEventTrackers.h"
#include "engine/objects/Describe.h"

namespace game {

void AchievementCenterController::ShowAchievementList() {
    object().SetActive(true);
    achievementListController->Show();
    GameEventTrackers::Instance().navigationMenu.Click("Achievement");
}

DESCRIBE(AchievementCenterController, BASE(Component) FIELDS(achievementListController) HANDLERS(ShowAchievementList))

}  // namespace game
