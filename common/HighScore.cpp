#include "common/HighScore.h"

#include "content/profile/PlayerSaveData.h"
#include "core/text/StringUtil.h"
#include "core/text/TextTranslator.h"
#include "engine/objects/Describe.h"

namespace game {

void HighScore::OnCreate() {
    FindText();
    TextTranslatorUI::OnCreate();
}

void HighScore::FindText() {
    if (!textUI) textUI = object().GetInChildren<Text>(Search::IncludeInactive);
}

void HighScore::OnStart() { RefreshInfo(gameMode, id); }

void HighScore::RefreshInfo(GameMode mode, const std::string& key) {
    const int score = PlayerSaveData::GetHighScore(mode, key);
    object().SetActive(score >= 1);
    if (score < 1) return;
    gameMode = mode;
    id = key;
    FindText();
    textUI->text = Labelled("HighScore", StringUtil::FormatGroupedNumber(score));
}

// Hidden labels are told, too. One without a score still has the song that it showed before.
void HighScore::OnUpdateTextLandguage() {
    if (object().IsActive()) RefreshInfo(gameMode, id);
}

DESCRIBE(HighScore, BASE(TextTranslatorUI) FIELDS(gameMode))

}  // namespace game
