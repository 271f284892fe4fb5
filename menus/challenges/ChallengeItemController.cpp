#include "menus/challenges/ChallengeItemController.h"

#include "core/CommonUtils.h"
#include "engine/objects/Describe.h"
#include "ui/ToastManager.h"

namespace game {

void ChallengeItemController::Show(Shared<BaseChallenge> challenge, ItemPosition position,
                                   Ref<ChallengeAchievementDetail> detail) {
    challenge_ = std::move(challenge);
    detail_ = std::move(detail);
    const auto show = [](Image& way, bool isShown) { way.color.a = isShown ? 1 : 0.0001f; };
    show(*left, position == ItemPosition::Center || position == ItemPosition::Right);
    show(*right, position == ItemPosition::Center || position == ItemPosition::Left);
    bottom->SetActive(challenge_->HasNextChallenge());
    lockObject->SetActive(challenge_->Locked());
    if (nextObject) nextObject->SetActive(challenge_->CanPlay && !challenge_->IsGotOver());
    FillAchievements();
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
    ToastManager::Tell("Pass a goal of the place before this one, and the light goes on here.");
}

DESCRIBE(ChallengeItemController,
         BASE(Component) FIELDS(left, right, bottom, challengeAchievementContainer, challengeAchievementTemplate,
                                lockObject, nextObject) HANDLERS(OnChallengeItemClickedCallback, TellWhyLocked))

}  // namespace game
