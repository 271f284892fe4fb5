#include "menus/home/GameVersionInfo.h"

#include "core/GameConstants.h"
#include "core/text/TextTranslator.h"
#include "engine/objects/Describe.h"

namespace game {

void GameVersionInfo::OnUpdateTextLandguage() {
    gameVersionText->text = Format(Translated("version {0}"), GameConstants::GAME_VERSION);
}

DESCRIBE(GameVersionInfo, BASE(InScriptTextTranslatorUI) FIELDS(gameVersionText))

}  // namespace game
