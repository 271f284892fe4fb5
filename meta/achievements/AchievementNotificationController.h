#pragma once

#include "core/Game.h"
#include "meta/achievements/BaseAchievement.h"

namespace game {

// Tells of achievements as they are reached, over every screen. What comes while notes move waits until they stand
// still, so that it covers none.
class AchievementNotificationController : public Component {
public:
    Ref<Object> collectedAchievementContainer;
    Shared<Template> collectedAchievementPrefab;  // of an AchievementNotificationItemController

    void Show(const std::vector<Shared<BaseAchievement>>& achievements);  // in place of those that were seen
    void BindToUI(const IAchievement& achievement);                       // one more
    void Hide() { object().SetActive(false); }

private:
    Routine KeepOffNotes();

    std::vector<Shared<BaseAchievement>> unseen_;
    Routine keepOffNotes_;
};

}  // namespace game
