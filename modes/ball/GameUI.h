#pragma once

#include <string>

#include "battle/hud/TextScoreBonusEffect.h"

namespace game::Skylane {

// Score, progress and stars of a round, for scenes that show them beside or in place of the battle's HUD.
class GameUI : public Component {
public:
    // --- Its parts
    Ref<TextScoreBonusEffect> scoreBonusText;
    Ref<Text> scoreText;
    Ref<Object> progressStar;    // the bar,
    float progressWidth = 1165;  // and how wide it is at the end
    Ref<Object> star1, star2, star3;
    Ref<Object> loadingTextObj;

    void Show();
    void Hide();
    void ShowLoadingText();
    void HideLoadingText();
    void UpdateScoreUI(int score);
    void UpdateStarUI(int count);  // the newest one pops up
    void UpdateProgressStar(float share);
    void PlayScoreBonusTextEffect(BonusTextState state, const std::string& text);
};

}  // namespace game::Skylane
