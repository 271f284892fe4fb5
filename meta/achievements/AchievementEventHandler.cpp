#include "meta/achievements/AchievementEventHandler.h"

#include "content/LevelController.h"
#include "core/GameConstants.h"
#include "engine/objects/Describe.h"
#include "engine/storage/Preferences.h"

namespace game {
namespace {

bool IsPlayOfTheirOwn() {
    const LevelController& level = *LevelController::ins;
    return !level.isBotPlay && level.startTimeCustom <= 0 && level.endTimeCustom <= 0;
}

}  // namespace

std::span<const std::type_index> AchievementEventHandler::HandledActivities() const {
    static const std::type_index kinds[] = {typeid(FinishedGameActivity), typeid(LostGameActivity),
                                            typeid(ActionEventActivity)};
    return kinds;
}

void AchievementEventHandler::OnStart() { GameActivityCenter::Instance().Register(*this); }
void AchievementEventHandler::OnDestroy() { GameActivityCenter::Instance().Unregister(*this); }

void AchievementEventHandler::Handle(const Shared<IGameActivity>& activity) {
    if (!IsPlayOfTheirOwn()) return;
    const auto reached = achievementCollection->Evaluate(*activity);
    if (reached.empty()) return;
    if (GameConstants::IS_REWARD_ACHIEVEMENT_ENABLED >= 1) GrantRewards(reached);
    Preferences::Save();  // a reward and what it is for are stored together, or not at all
    achievementNotificationController->Show(reached);
}

void AchievementEventHandler::GrantRewards(const std::vector<Shared<BaseAchievement>>& reached) {
    std::vector<Shared<RewardData>> rewards;
    for (const auto& achievement : reached) {
        rewards.insert(rewards.end(), achievement->rewards.begin(), achievement->rewards.end());
    }
    StartRoutine(ShowRewards(RewardSystem::Grant(rewards)));
}

// In the next scene that can show them, if the player goes on meanwhile.
Routine AchievementEventHandler::ShowRewards(std::vector<RewardPopupEntry> received) {
    co_yield Seconds{REWARD_DELAY};
    for (const RewardPopupEntry& entry : received) {
        co_yield Until([&] { return RewardSystem::ins && RewardSystem::ins->TryShow(entry); });
    }
}

DESCRIBE(AchievementEventHandler, BASE(Component) FIELDS(achievementNotificationController, achievementCollection))

}  // namespace game
