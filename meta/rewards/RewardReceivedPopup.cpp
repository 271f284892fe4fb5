#include "meta/rewards/RewardReceivedPopup.h"

#include "engine/objects/Describe.h"
#include "meta/rewards/RewardSystem.h"

namespace game {

void RewardReceivedPopup::ShowRewardPopup(const std::string& message) {
    container->SetActive(false);
    rewardText->text = message;
    object().SetActive(true);
}

void RewardReceivedPopup::ShowRewardPopup(Shared<Sprite> icon, const std::string& message) {
    ShowRewardPopup(message);
    container->SetActive(true);
    rewardIcon->sprite = std::move(icon);
}

void RewardReceivedPopup::Hide() {
    object().SetActive(false);
    RewardSystem::ins->ShowRewardReceivedPopup();
}

DESCRIBE(RewardReceivedPopup, BASE(Component) FIELDS(rewardIcon, rewardText, container) HANDLERS(Hide))

}  // namespace game
