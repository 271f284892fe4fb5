#include "battle/hud/GameUI.h"

#include "engine/objects/Describe.h"

namespace game {

void GameUI::UpdateScoreInfo() {}

DESCRIBE(GameUI, BASE(Component) FIELDS(listStartGame, textInfo, buttonPause, gStartGameCountDown, listCountDown,
                                        gButtonSkip, gButtonSkipTutorial, gGameOver, gReplayScreen, gReplayAutoScreen,
                                        gGameResult, gWeekClear))

}  // namespace game
