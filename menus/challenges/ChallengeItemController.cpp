#include "menus/challenges/ChallengeItemController.h"

#include "core/CommonUtils.h"
#include "engine/objects/Describe.h"
#include "ui/ToastManager.h"

namespace game {

void ChallengeItemController::Show(Shared<BaseChallenge> challenge, ItemPosition position,
                                   Ref<ChallengeAchievementDetail> detail) {
    challenge_ = std::move(challenge);
    detail_ = std::move(detail);
    ShowWays(position);
    lockObject->SetActive(challenge_->Locked());
    nextObject->SetActive(IsNext());
    FillAchievements();
}

void ChallengeItemController::ShowWays(ItemPosition position) {
    const auto show = [this](Image& way, bool isOpen, bool isShown = true) {
        if (!isOpen) way.color = closedWay;
        way.color.a = isShown ? 1 : 0.0001f;
    };
    const bool isOpen = !challenge_->Locked();
    show(*top, isOpen);
    show(*left, isOpen, position == ItemPosition::Center || position == ItemPosition::Right);
    show(*right, isOpen, position == ItemPosition::Center || position == ItemPosition::Left);
    show(*bottom, challenge_->LeadsOn());
    bottom->object().SetActive(challenge_->HasNextChallenge());
}

void ChallengeItemController::FillAchievements() {
    CommonUtils::DestroyObjectsWith<ChallengeAchievementItemController>(*challengeAchievementContainer);
    for (const Shared<ChallengeAchievement>& goal : challenge_->challengeAchievements) {
        if (!goal) continue;
        auto& entry = Instantiate(*challengeAchievementTemplate, challengeAchievementContainer.Get());
        entry.Show(goal, challenge_->id);
        entry.OnPlayingChallengeEvent.Add(*this, &ChallengeItemController::OnAchievementClicked);
    }
}

void ChallengeItemController::OnAchievementClicked(Shared<ChallengeAchievement> goal) {
    OnChallengeItemClickedEvent.Raise();
    detail_->Show(challenge_, std::move(goal));
}

void ChallengeItemController::OnChallengeItemClickedCallback() { OnChallengeItemClickedEvent.Raise(); }

void ChallengeItemController::TellWhyLocked() {
    ToastManager::Tell("Reach a goal at the lamp before this one, and the light goes on here.");
}

DESCRIBE(ChallengeItemController,
         BASE(Component) FIELDS(top, left, right, bottom, closedWay, challengeAchievementContainer,
                                challengeAchievementTemplate, lockObject, nextObject, player)
             HANDLERS(OnChallengeItemClickedCallback, TellWhyLocked))

}  // namespace game
