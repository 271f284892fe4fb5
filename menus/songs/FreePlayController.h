#pragma once

#include <deque>
#include <string>

#include "menus/songs/ListSongController.h"
#include "screens/SceneController.h"

namespace game {

// The screen on which any song can be chosen. It is a panel of the mode selection, or a scene of its own.
class FreePlayController : public SceneController {
public:
    GameMode gameMode = GameMode::FreePlay;
    int headerTabDefault = ListSongController::ALL_SONGS;  // the list that is shown first
    Ref<ListSongController> listSongController;

    void OpenSubScreen(std::string name) override;
    Routine SearchSong(std::string text);  // for StartRoutine: once the list stands
    void selectListSong(int tab, bool force);
    void OnBackButtonClick();
};

}  // namespace game
