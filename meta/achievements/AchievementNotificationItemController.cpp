#include "meta/achievements/AchievementNotificationItemController.h"

#include "engine/objects/Describe.h"
#include "engine/tween/Moves.h"

namespace game {

void AchievementNotificationItemController::Show(const IAchievement& achievement) {
    txtTitle->text = achievement.Title();
    txtContent->text = achievement.Content();
    icon->sprite = achievement.Icon();
    const bool hasSecond = achievement.UseAvatarAchievementFilter();
    secondaryIcon->object().SetActive(hasSecond);
    if (hasSecond) secondaryIcon->sprite = achievement.SecondaryIcon();
    ScaleTo(object(), 0, 0.5f).After(TIME_TO_READ);
    object().Destroy(TIME_TO_READ + 0.5f);
}

DESCRIBE(AchievementNotificationItemController, BASE(Component) FIELDS(txtTitle, icon, secondaryIcon, txtContent))

}  // namespace game
