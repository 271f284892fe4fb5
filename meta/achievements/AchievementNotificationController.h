#pragma once

#include "core/Game.h"
#include "meta/achievements/BaseAchievement.h"

namespace game {

// Tells of achievements as they are reached, over every screen, each for a few seconds. What comes while notes move
// waits until they stand still, so that it covers none.
class AchievementNotificationController : public Component {
public:
    Ref<Object> collectedAchievementContainer;
    Shared<Template> collectedAchievementPrefab;  // of an AchievementNotificationItemController

    void Show(const std::vector<Shared<BaseAchievement>>& achievements);
    void BindToUI(const IAchievement& achievement);  // at once
    void Hide() { object().SetActive(false); }

private:
    Routine KeepOffNotes();

    std::vector<Shared<BaseAchievement>> unseen_;
    Routine keepOffNotes_;
};

}  // namespace game
