#pragma once

#include "common/SceneController.h"
#include "engine/interface/Image.h"
#include "engine/storage/Template.h"
#include "menus/leaderboards/PlayerNamePopup.h"
#include "online/leaderboards/IGameModeLeaderboard.h"
#include "ui/SomethingWentWrong.h"

namespace game {

// The scene with the best players of one mode. Who has no name yet is asked for one first.
class LeaderboardController : public SceneController {
public:
    // Set before the scene is opened: see LeaderboardButtonController.
    static inline GameMode gameMode = GameMode::StoryMode;
    static inline Color backgroundColor;

    Ref<Image> background;
    Ref<Text> modeName;
    Shared<Template> leaderboardPlayerPrefab;  // a LeaderboardItemController, copied for every player
    Ref<Object> leaderboardContainer;          // in a ScrollArea
    Ref<Object> waiting, nobody;               // seen while the list is on its way, and when it is empty
    Ref<SomethingWentWrong> somethingWentWrong;
    Ref<PlayerNamePopup> playerNamePopup;

    void OnBackButtonClicked();

protected:
    void OnStart() override;

private:
    void LoadBoard();
    void ShowPlayers(const IGameModeLeaderboard::Players& players);
    void ShowFailure();
    void PostHighScore();
};

}  // namespace game
