#pragma once

#include "engine/interface/Image.h"
#include "engine/interface/ScrollList.h"
#include "engine/interface/Text.h"
#include "meta/achievements/BaseAchievement.h"

namespace game {

// An achievement in the list: what to do for it, how far the player is, and what it brings. A tap leads to where it can
// be reached.
class AchievementItemController : public CellView {
public:
    Ref<Text> txtTitle, txtContent;
    Ref<Image> icon;
    Ref<Image> secondaryIcon;       // of the song or week that it is about; hidden without one
    Ref<Object> locked, blur;       // shown until it is reached
    Ref<Object> progressContainer;  // hidden when nothing is counted
    Ref<Image> progress;
    Ref<Text> txtProgressDetail;
    Ref<Text> txtReward;

    void Show(Shared<BaseAchievement> achievement);
    void OnClick();

private:
    void ShowProgress(bool isCollected);
    std::string RewardText() const;

    Shared<BaseAchievement> achievement_;
};

}  // namespace game
