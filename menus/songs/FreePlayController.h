#pragma once

#include <deque>
#include <string>
#include <string_view>

#include "common/SceneController.h"
#include "menus/songs/FreePlayTabHeaderController.h"

namespace game {

// The screen on which any song can be chosen. It is a panel of the mode selection, or a scene of its own.
class FreePlayController : public SceneController {
public:
    static constexpr std::string_view SEARCH = "search_";  // OpenSubScreen("search_NAME") looks for songs

    GameMode gameMode = GameMode::FreePlay;
    int headerTabDefault = ListSongController::ALL_SONGS;  // the list that is shown first
    Ref<ListSongController> listSongController;
    Ref<FreePlayTabHeaderController> tabs;  // may be absent

    void OpenSubScreen(std::string name) override;
    Routine SearchSong(std::string text);  // for StartRoutine: once the list stands
    void selectListSong(int tab, bool force);
    void OnBackButtonClick();

    // --- Songs that are new to the player, shown one after the other. The panel may be absent.
    std::deque<std::string> unlockSongList;  // their ids
    Ref<Object> unlockSongScreen;
    Ref<SongUI> unlockSongUI;
    void checkAndShowUnlockSong();  // the next one, unless one is shown
    void hideUnlockSongScreen();    // and goes on

protected:
    void OnEnable() override;
    void OnStart() override;

private:
    int currentTab_ = -1;
    bool hasStarted_ = false;
};

}  // namespace game
