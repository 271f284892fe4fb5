#include "meta/achievements/AchievementEventHandler.h"

#include "content/LevelController.h"
#include "core/GameConstants.h"
#include "engine/objects/Describe.h"
#include "engine/storage/Preferences.h"

namespace game {

std::span<const std::type_index> AchievementEventHandler::HandledActivities() const {
    static const std::type_index kinds[] = {typeid(FinishedGameActivity), typeid(LostGameActivity),
                                            typeid(ActionEventActivity)};
    return kinds;
}

void AchievementEventHandler::OnStart() { GameActivityCenter::Instance().Register(*this); }
void AchievementEventHandler::OnDestroy() { GameActivityCenter::Instance().Unregister(*this); }

void AchievementEventHandler::Handle(const Shared<IGameActivity>& activity) {
    if (!LevelController::ins->CountsForAchievements()) return;
    const auto reached = achievementCollection->Evaluate(*activity);
    if (reached.empty()) return;
    std::vector<Shared<RewardData>> rewards;
    if (GameConstants::IS_REWARD_ACHIEVEMENT_ENABLED >= 1) {
        for (const auto& each : reached) rewards.insert(rewards.end(), each->rewards.begin(), each->rewards.end());
    }
    auto received = RewardSystem::Grant(rewards);
    Preferences::Save();  // a reward and what it is for are stored together, or not at all
    achievementNotificationController->Show(reached);
    StartRoutine(ShowRewards(std::move(received)));
}

// In the next scene that can show them, if the player goes on meanwhile. They would cover the notices.
Routine AchievementEventHandler::ShowRewards(std::vector<RewardPopupEntry> received) {
    const auto& notices = *achievementNotificationController;
    for (const RewardPopupEntry& entry : received) {
        co_yield Until(
            [&] { return notices.HasToldFor(REWARD_DELAY) && RewardSystem::ins && RewardSystem::ins->TryShow(entry); });
    }
}

DESCRIBE(AchievementEventHandler, BASE(Component) FIELDS(achievementNotificationController, achievementCollection))

}  // namespace game
