#include "menus/challenges/ChallengeAchievementItemController.h"

#include "content/LevelController.h"
#include "engine/objects/Describe.h"

namespace game {

void ChallengeAchievementItemController::Show(Shared<ChallengeAchievement> goal, const std::string& challengeId) {
    goal_ = std::move(goal);
    const bool isPassed = goal_->IsGotOver(challengeId), isPaid = goal_->IsGotOverByAds(challengeId);
    const Shared<Song> song = LevelController::ins->GetSong(goal_->SongId());
    icon->object().SetActive(song != nullptr);
    if (song) icon->sprite = song->opCharacterIcon;
    icon->color = {1, 1, 1, isPassed ? 1 : 0.3f};
    collectedIcon->SetActive(isPassed && !isPaid);
    byPassIcon->SetActive(isPassed && isPaid);
    txtTitle->text = goal_->Title();
}

void ChallengeAchievementItemController::OnClick() { OnPlayingChallengeEvent.Raise(goal_); }

DESCRIBE(ChallengeAchievementItemController,
         BASE(Component) FIELDS(icon, txtTitle, byPassIcon, collectedIcon) HANDLERS(OnClick))

}  // namespace game
