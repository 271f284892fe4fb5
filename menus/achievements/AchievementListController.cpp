#include "menus/achievements/AchievementListController.h"

#include "core/CommonUtils.h"
#include "engine/objects/Describe.h"
#include "engine/storage/Resources.h"
#include "menus/achievements/AchievementItemController.h"

namespace game {

void AchievementListController::Show() {
    const auto collection = Resources::Load<AchievementCollection>(collectionResourcePath);
    CommonUtils::DestroyObjectsWith<AchievementItemController>(*achievementContainer);
    if (!collection) return;  // the log has told it
    const auto all = collection->AllAchievements();
    for (const bool isCollected : {true, false}) {
        for (const auto& achievement : all) {
            if (achievement->Show() && achievement->Collected() == isCollected) BindToUI(achievement);
        }
    }
}

void AchievementListController::BindToUI(Shared<BaseAchievement> achievement) {
    Object& cell = Instantiate(achievementItemPrefab->Root());
    cell.Get<AchievementItemController>()->Show(std::move(achievement));
    CommonUtils::AttachResetScale(cell, achievementContainer.Get());
}

DESCRIBE(AchievementListController,
         BASE(Component) FIELDS(achievementItemPrefab, achievementContainer, collectionResourcePath))

}  // namespace game
