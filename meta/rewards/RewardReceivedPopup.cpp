#include "meta/rewards/RewardReceivedPopup.h"

#include "engine/objects/Describe.h"
#include "meta/rewards/RewardSystem.h"

namespace game {

void RewardReceivedPopup::ShowRewardPopup(const std::string& message) {
    container->SetActive(false);
    rewardText->object().SetActive(true);
    rewardText->text = message;
    object().SetActive(true);
}

void RewardReceivedPopup::ShowRewardPopup(Shared<Sprite> icon) {
    container->SetActive(true);
    rewardText->object().SetActive(false);  // an empty line would keep its room
    rewardText->text.clear();
    rewardIcon->sprite = std::move(icon);
    object().SetActive(true);
}

void RewardReceivedPopup::Hide() {
    object().SetActive(false);
    RewardSystem::ins->ShowRewardReceivedPopup();
}

DESCRIBE(RewardReceivedPopup, BASE(Component) FIELDS(rewardIcon, rewardText, container) HANDLERS(Hide))

}  // namespace game
