#include "menus/results/ResultTexts.h"

#include "content/LevelController.h"
#include "core/text/FormatUtil.h"
#include "core/text/TextTranslator.h"
#include "engine/base/Text.h"
#include "engine/objects/Types.h"
#include "meta/DataTransaction.h"
#include "meta/SongPlayRecord.h"

namespace game {

std::string ResultTexts::Difficulty() {
    const auto& play = DataTransaction::Instance().matchRecorder;  // nothing when the scene was opened alone
    return Translated(UpperCase(EnumName(play ? play->difficulty : LevelController::ins->gameDifficultMode)));
}

std::string ResultTexts::Score(int score, int best) {
    return Format(Translated("\nScore:{0} - <color=#FBEF73>High score: {1}</color>"),
                  FormatUtil::FormatThousands(score), FormatUtil::FormatThousands(best));
}

std::string ResultTexts::StoryScore(int score, int best) {
    return Format(Translated("\nStory so far: {0} - <color=#FBEF73>Best story: {1}</color>"),
                  FormatUtil::FormatThousands(score), FormatUtil::FormatThousands(best));
}

}  // namespace game
