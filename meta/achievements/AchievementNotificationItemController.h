#pragma once

#include "engine/interface/Image.h"
#include "engine/interface/Text.h"
#include "meta/achievements/BaseAchievement.h"

namespace game {

// Tells of one achievement, and shrinks away by itself.
class AchievementNotificationItemController : public Component {
public:
    static constexpr float TIME_TO_READ = 6;  // seconds

    Ref<Text> txtTitle;
    Ref<Image> icon;
    Ref<Image> secondaryIcon;  // of the song or week that it is about; hidden without one
    Ref<Text> txtContent;

    void Show(const IAchievement& achievement);
};

}  // namespace game
