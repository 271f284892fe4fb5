#pragma once

#include "menus/achievements/AchievementListController.h"

namespace game {

// The screen of the achievements, over the mode selection.
class AchievementCenterController : public Component {
public:
    Ref<AchievementListController> achievementListController;

    void ShowAchievementList();
};

}  // namespace game
