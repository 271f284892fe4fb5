#pragma once

#include "meta/achievements/AchievementCollection.h"

namespace game {

// All achievements that the player may know of, those that are reached first.
class AchievementListController : public Component {
public:
    Shared<Template> achievementItemPrefab;  // of an AchievementItemController
    Ref<Object> achievementContainer;
    std::string collectionResourcePath;

    void Show();  // anew

private:
    void BindToUI(Shared<BaseAchievement> achievement);
};

}  // namespace game
