#pragma once

#include "core/SingletonComponent.h"
#include "meta/GameActivityCenter.h"
#include "meta/achievements/AchievementCollection.h"
#include "meta/achievements/AchievementNotificationController.h"
#include "meta/rewards/RewardSystem.h"

namespace game {

// Turns what the player does into achievements, and gives their rewards. There is one for the whole run, so that
// nothing is lost when the player leaves. What a bot plays, or a part of a song, is no achievement.
class AchievementEventHandler : public SingletonComponent<AchievementEventHandler>, public IGameActivityHandler {
public:
    static constexpr float REWARD_DELAY = 4;  // seconds in which the player sees only what it is for

    Ref<AchievementNotificationController> achievementNotificationController;
    Shared<AchievementCollection> achievementCollection;

    std::span<const std::type_index> HandledActivities() const override;
    void Handle(const Shared<IGameActivity>& activity) override;

protected:
    void OnStart() override;
    void OnDestroy() override;

private:
    Routine ShowRewards(std::vector<RewardPopupEntry> received);
};

}  // namespace game
