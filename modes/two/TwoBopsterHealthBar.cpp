#include "modes/two/TwoBopsterHealthBar.h"

#include "battle/GameController.h"
#include "content/LevelController.h"
#include "core/text/StringUtil.h"
#include "core/text/TextTranslator.h"
#include "engine/base/Format.h"
#include "engine/objects/Describe.h"
#include "modes/two/TwoPlayerMatch.h"

namespace game {

void TwoBopsterHealthBar::OnStart() {
    UpdateHealthText(0, 0);
    if (!LevelController::ins->isSelectPlayer1) return;
    object().rotation.x = 180;  // mirrors the texts, too
    for (const auto& text : {txtPlayerHealth, txtOpponentHealth, txtPlayerScoreRatio, txtOpponentScoreRatio}) {
        if (text) text->object().rotation.y += 180;
    }
}

void TwoBopsterHealthBar::UpdateBar(const TwoPlayerMatch& match) {
    const int first = match.firstPlayer.score, second = match.secondPlayer.score;
    const int all = first + second;
    const float share = all < 1 ? 0.5f : static_cast<float>(first) / static_cast<float>(all);
    MoveTo(share);
    UpdateIcons(share);
    UpdateHealthText(first, second);
    if (playerCrown) playerCrown->SetActive(first > second);
    if (opponentCrown) opponentCrown->SetActive(second > first);
}

void TwoBopsterHealthBar::UpdateIcons(float firstShare) {
    const GameController* play = GameController::THIS.Get();
    if (!play || !play->mapData) return;
    const auto show = [](const Ref<Image>& icon, const Ref<Character>& singer, bool isLosing) {
        if (icon && singer) icon->sprite = isLosing ? singer->iconDie : singer->icon;
    };
    show(myIcon, play->mapData->myPlayer, firstShare <= 0.25f);
    show(opIcon, play->mapData->opPlayer, firstShare >= 0.75f);
}

void TwoBopsterHealthBar::UpdateHealthText(int first, int second) {
    if (txtPlayerHealth) txtPlayerHealth->text = std::to_string(first);
    if (txtOpponentHealth) txtOpponentHealth->text = std::to_string(second);
}

void TwoBopsterHealthBar::UpdateScoreRatioText(float first, float second) {
    const std::string line = Translated("Score x{0}");
    if (txtPlayerScoreRatio) txtPlayerScoreRatio->text = Format(line, StringUtil::FormatNumber(first, "0.##"));
    if (txtOpponentScoreRatio) txtOpponentScoreRatio->text = Format(line, StringUtil::FormatNumber(second, "0.##"));
}

DESCRIBE(TwoBopsterHealthBar, BASE(HealthBar) FIELDS(txtPlayerHealth, txtOpponentHealth, txtPlayerScoreRatio,
                                                     txtOpponentScoreRatio, playerCrown, opponentCrown))

}  // namespace game
