#pragma once

#include "core/Game.h"
#include "meta/achievements/BaseAchievement.h"

namespace game {

// Tells of achievements as they are reached, over every screen, for a few seconds or until the next ones come. What
// comes during a play waits until it has led out, so that it covers no note.
class AchievementNotificationController : public Component {
public:
    Ref<Object> collectedAchievementContainer;
    Shared<Template> collectedAchievementPrefab;  // of an AchievementNotificationItemController
    Ref<Object> btnClose;                         // there while something is shown

    void Show(const std::vector<Shared<BaseAchievement>>& achievements);
    void BindToUI(const IAchievement& achievement);  // at once
    void Hide() { object().SetActive(false); }
    bool HasToldFor(float seconds) const;  // of all that was reached so far

private:
    Routine KeepOffPlay();

    std::vector<Shared<BaseAchievement>> unseen_;
    double toldAt_ = 0;
    Routine keepOffPlay_;
};

}  // namespace game
