#include "menus/leaderboards/LeaderboardButtonController.h"

#include "core/analytics/GameEventTrackers.h"
#include "engine/base/Format.h"
#include "engine/objects/Describe.h"
#include "menus/leaderboards/LeaderboardController.h"

namespace game {

void LeaderboardButtonController::OnClicked() {
    if (IsLeaving()) return;  // for another board, maybe
    LeaderboardController::backgroundColor = leaderboardBackgroundColor;
    LeaderboardController::gameMode = gameMode;
    SceneController::OfScene().LoadScene(sceneNames().SCENE_LEADERBOARD);
    GameEventTrackers::Instance().navigationMenu.Click(Format("Leaderboard_{0}", EnumName(gameMode)));
}

DESCRIBE(LeaderboardButtonController, BASE(Component) FIELDS(gameMode, leaderboardBackgroundColor) HANDLERS(OnClicked))

}  // namespace game
