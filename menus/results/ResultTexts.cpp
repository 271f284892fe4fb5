#include "menus/results/ResultTexts.h"

#include "content/LevelController.h"
#include "core/text/FormatUtil.h"
#include "core/text/TextTranslator.h"
#include "engine/base/Text.h"
#include "engine/objects/Types.h"

namespace game {

std::string ResultTexts::Difficulty() {
    return Translated(UpperCase(EnumName(LevelController::ins->gameDifficultMode)));
}

std::string ResultTexts::Score(int score, int best) {
    return Format(Translated("\nScore:{0} - <color=#FBEF73>High score: {1}</color>"),
                  FormatUtil::FormatThousands(score), FormatUtil::FormatThousands(best));
}

}  // namespace game
