#include "modes/food/ZrbGameResultFood.h"

#include <algorithm>

#include "content/LevelController.h"
#include "content/profile/PlayerSaveData.h"
#include "core/text/FormatUtil.h"
#include "core/text/TextTranslator.h"
#include "engine/interface/Image.h"
#include "engine/objects/Describe.h"
#include "media/AudioManager2.h"
#include "menus/results/ResultTexts.h"
#include "meta/DataTransaction.h"

namespace game {

Routine ZrbGameResultFood::RevealResult() {
    const int score = LevelController::ins->currentScore, dishes = DataTransaction::Instance().totalDisk;
    PlayerSaveData::SetHighScore(GameMode::Food, "disk", dishes);
    const int bestScore = std::max(score, PlayerSaveData::GetHighScore(GameMode::Food, "mode-story"));
    const int mostDishes = PlayerSaveData::GetHighScore(GameMode::Food, "disk");
    const std::string lines[] = {Format(Translated("\nDisk:{0} - <color=#FBEF73>Best : {1}</color>"), dishes,
                                        FormatUtil::FormatThousands(mostDishes)),
                                 ResultTexts::Score(score, bestScore)};
    gameResultText->text = Translated(dishes > 0 ? "DELICIOUS!" : "STILL HUNGRY?");
    gameResultText->font = TextTranslator::Instance().GetFontByCurrentLanguage(gameResultText->font);
    txtResult->text.clear();
    StartRoutine(ShowEaten());
    co_yield RealSeconds(1);
    for (const std::string& line : lines) {
        AudioManager2::Instance().PlaySFX("confirmMenu");
        txtResult->text += txtResult->text.empty() ? line.substr(1) : line;  // without a break before the first
        co_yield RealSeconds(1);
    }
    isAnimDone = true;
}

Routine ZrbGameResultFood::ShowEaten() {
    constexpr float longest = 2;  // seconds for all
    const auto& all = DataTransaction::Instance().eatenFood;
    const float pause = std::min(0.25f, longest / static_cast<float>(std::max<std::size_t>(all.size(), 1)));
    for (const Shared<Sprite>& food : all) {
        Instantiate(eatenPrefab->Root(), eaten.Get()).GetInChildren<Image>()->sprite = food;
        Object& plate = Instantiate(platePrefab->Root(), tower.Get());
        plate.SetSiblingIndex(0);
        AudioManager2::Instance().PlaySFX("clickText");
        co_yield RealSeconds(pause);
    }
}

DESCRIBE(ZrbGameResultFood, BASE(ZrbGameResult) FIELDS(eaten, tower, eatenPrefab, platePrefab))

}  // namespace game
