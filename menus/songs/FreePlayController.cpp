/*
 * Keeps a song list, its tabs and the panel for unlocked songs in step for one game mode. OnEnable
 * sets the mode, OnStart loads the first tab, and later enablings go through OpenSubScreen, which
 * either reopens that tab or starts a search.
 */
#include "menus/songs/FreePlayController.h"

#include "content/GameStatic.h"
#include "content/LevelController.h"
#include "engine/objects/Describe.h"
#include "engine/tween/Moves.h"
#include "ui/SceneLoading.h"

namespace game {

// The mode comes first: the list takes its songs.
void FreePlayController::OnEnable() {
    LevelController::ins->eventId.clear();
    LevelController::ins->SetGameMode(gameMode);
    // Not on the first enabling: OnStart loads the list then.
    if (hasStarted_) OpenSubScreen("");
}

void FreePlayController::OnStart() {
    SceneController::OnStart();
    selectListSong(headerTabDefault, false);
    // Has to follow the loading, since it looks for the song in the list on show.
    if (const auto played = LevelController::ins->GetCurrentSong()) listSongController->ScrollBackTo(*played);
    SceneLoading::Instance().EndLoading();
    hasStarted_ = true;
}

// Another screen can ask for a search by the name of the panel that it wants to be open.
void FreePlayController::OpenSubScreen(std::string name) {
    SceneController::OpenSubScreen(std::move(name));
    if (!currentSubScene.starts_with(SEARCH)) return selectListSong(headerTabDefault, true);
    // "search_abc" hands on "abc".
    StartRoutine(SearchSong(currentSubScene.substr(SEARCH.size())));
    OnCloseSubScreen();
}

Routine FreePlayController::SearchSong(std::string text) {
    // Loading a tab empties the search box, so the text is entered a step later.
    co_yield NextFixedStep();
    listSongController->searchInputField->text = text;
    listSongController->searchSongValueChange();
}

void FreePlayController::selectListSong(int tab, bool force) {
    // currentTab_ starts at -1, so the first call loads even without force.
    if (tab == currentTab_ && !force) return;
    currentTab_ = tab;
    listSongController->loadListSong(tab, true);
    if (tabs) tabs->Select(tab);
}

void FreePlayController::OnBackButtonClick() { LoadScene(sceneNames().SCENE_MODE_SELECT); }

void FreePlayController::checkAndShowUnlockSong() {
    // Ids without a song are passed over. The first one found makes the panel active, which ends
    // the loop, and hideUnlockSongScreen calls this again for the next.
    while (!unlockSongList.empty() && unlockSongScreen && !unlockSongScreen->IsActive()) {
        const Shared<Song> song = GameStatic::getSongByID(unlockSongList.front());
        unlockSongList.pop_front();
        if (!song) continue;
        unlockSongUI->updateInfo(song);
        unlockSongScreen->SetActive(true);
        unlockSongScreen->scale = {};
        ScaleTo(unlockSongScreen, 1, 0.5f);
    }
}

void FreePlayController::hideUnlockSongScreen() {
    unlockSongScreen->SetActive(false);
    checkAndShowUnlockSong();
}

DESCRIBE(FreePlayController,
         BASE(SceneController) FIELDS(gameMode, headerTabDefault, listSongController, tabs, unlockSongScreen,
                                      unlockSongUI) HANDLERS(OnBackButtonClick, hideUnlockSongScreen))

}  // namespace game
