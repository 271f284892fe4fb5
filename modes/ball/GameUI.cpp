#include "modes/ball/GameUI.h"

#include "engine/objects/Describe.h"
#include "engine/tween/Moves.h"
#include "engine/tween/Tweens.h"

namespace game {
namespace Skylane {

void GameUI::Show() { object().SetActive(true); }
void GameUI::Hide() { object().SetActive(false); }

void GameUI::ShowLoadingText() { loadingTextObj->SetActive(true); }
void GameUI::HideLoadingText() {
    if (loadingTextObj) loadingTextObj->SetActive(false);
}

void GameUI::UpdateScoreUI(int score) { scoreText->text = std::to_string(score); }

void GameUI::UpdateStarUI(int count) {
    int number = 0;
    for (const auto& star : {star1, star2, star3}) {
        Tweens::Finish(star);
        star->SetActive(++number <= count);
        if (number != count) continue;
        constexpr float largest = 3, seconds = 0.15f;
        star->scale = Vector3(0);
        Sequence().Append(ScaleTo(star, largest, seconds)).Append(ScaleTo(star, 1, seconds));
    }
}

void GameUI::UpdateProgressStar(float share) { progressStar->layout->size.x = progressWidth * share; }

void GameUI::PlayScoreBonusTextEffect(BonusTextState state, const std::string& text) {
    constexpr int sortingOrder = 25;
    scoreBonusText->PlayEffectByState(state, text, "", sortingOrder);
}

}  // namespace Skylane

DESCRIBE(Skylane::GameUI,
         BASE(Component) FIELDS(scoreBonusText, scoreText, progressStar, progressWidth, star1, star2, star3,
                                loadingTextObj)
             HANDLERS(Show, Hide, ShowLoadingText, HideLoadingText, UpdateScoreUI, UpdateStarUI, UpdateProgressStar))

}  // namespace game
