#include "menus/challenges/ChallengeAchievementItemController.h"

#include "content/LevelController.h"
#include "engine/objects/Describe.h"

namespace game {
namespace {

void ShowPicture(Image& image, Shared<Sprite> picture) {
    image.object().SetActive(picture != nullptr);
    image.sprite = std::move(picture);
}

}  // namespace

void ChallengeAchievementItemController::Show(Shared<ChallengeAchievement> goal, const std::string& challengeId) {
    goal_ = std::move(goal);
    const bool isPassed = goal_->IsGotOver(challengeId), isPaid = goal_->IsGotOverByAds(challengeId);
    const Shared<Song> song = LevelController::ins->GetSong(goal_->SongId());
    ShowPicture(*icon, song ? song->opCharacterIcon : nullptr);
    if (sign) ShowPicture(*sign, goal_->Icon());
    icon->color = {1, 1, 1, isPassed ? 1 : 0.3f};
    collectedIcon->SetActive(isPassed && !isPaid);
    byPassIcon->SetActive(isPassed && isPaid);
    txtTitle->text = goal_->Title();
}

void ChallengeAchievementItemController::OnClick() { OnPlayingChallengeEvent.Raise(goal_); }

DESCRIBE(ChallengeAchievementItemController,
         BASE(Component) FIELDS(icon, sign, txtTitle, byPassIcon, collectedIcon) HANDLERS(OnClick))

}  // namespace game
