#include "menus/home/GameVersionInfo.h"

#include "core/GameConstants.h"
#include "core/text/TextTranslator.h"
#include "engine/objects/Describe.h"

namespace game {

void GameVersionInfo::OnStart() {
    gameVersionText->text = Format(Translated("version {0}"), GameConstants::GAME_VERSION);
}

DESCRIBE(GameVersionInfo, BASE(Component) FIELDS(gameVersionText))

}  // namespace game
