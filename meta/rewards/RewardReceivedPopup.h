#pragma once

#include "core/Game.h"
#include "engine/interface/Image.h"
#include "engine/interface/Text.h"

namespace game {

// Tells the player about one thing that was unlocked. RewardSystem shows it.
class RewardReceivedPopup : public Component {
public:
    Ref<Image> rewardIcon;
    Ref<Text> rewardText;
    Ref<Object> container;  // of the icon

    void ShowRewardPopup(const std::string& message);
    void ShowRewardPopup(Shared<Sprite> icon, const std::string& message);
    void Hide();  // the next one follows
};

}  // namespace game
