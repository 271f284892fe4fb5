#include "meta/achievements/AchievementNotificationController.h"

#include "content/UpperRooms.h"
#include "core/CommonUtils.h"
#include "engine/objects/Describe.h"
#include "engine/scenes/Scenes.h"
#include "engine/time/Time.h"
#include "media/AudioManager2.h"
#include "meta/achievements/AchievementNotificationItemController.h"

namespace game {
namespace {

// Until it has led out: behind its last note come closing lines and an advert, in which nobody sees a notice.
bool IsInPlay() { return Scenes::Find<IRunningGame>() != nullptr; }

}  // namespace

void AchievementNotificationController::Show(const std::vector<Shared<BaseAchievement>>& achievements) {
    if (achievements.empty()) return;
    unseen_.insert(unseen_.end(), achievements.begin(), achievements.end());
    object().SetActive(true);
    keepOffPlay_.Stop();
    keepOffPlay_ = StartRoutine(KeepOffPlay());
}

Routine AchievementNotificationController::KeepOffPlay() {
    Object& shown = *collectedAchievementContainer;
    while (!unseen_.empty() || !shown.Children().empty()) {
        const bool canBeSeen = !IsInPlay();
        if (!canBeSeen || !unseen_.empty()) CommonUtils::DestroyChildren(shown);
        if (canBeSeen && !unseen_.empty()) {
            for (const auto& achievement : std::exchange(unseen_, {})) BindToUI(*achievement);
            toldAt_ = Time::Now();
            AudioManager2::Instance().PlaySFX("luckyStar");
        }
        btnClose->SetActive(canBeSeen);
        co_yield RealSeconds{0.2f};
    }
    btnClose->SetActive(false);
}

void AchievementNotificationController::BindToUI(const IAchievement& achievement) {
    Object& item = Instantiate(collectedAchievementPrefab->Root());
    item.Get<AchievementNotificationItemController>()->Show(achievement);
    CommonUtils::AttachResetScale(item, collectedAchievementContainer.Get());
}

bool AchievementNotificationController::HasToldFor(float seconds) const {
    return unseen_.empty() && Time::Now() - toldAt_ >= seconds;
}

DESCRIBE(AchievementNotificationController,
         BASE(Component) FIELDS(collectedAchievementContainer, collectedAchievementPrefab, btnClose) HANDLERS(Hide))

}  // namespace game
