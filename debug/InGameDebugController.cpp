#include "debug/InGameDebugController.h"

#include <utility>

#include "battle/GameController.h"
#include "content/LevelController.h"
#include "content/characters/SelectedCharacterResource.h"
#include "content/profile/PlayerDataStore.h"
#include "content/profile/ServiceRegistry.h"
#include "core/MakersKeys.h"
#include "debug/DebugList.h"
#include "engine/base/Text.h"
#include "engine/objects/Describe.h"
#include "engine/services/Application.h"
#include "online/AdsManager.h"

namespace game {
namespace {

void PlayAgain(GameMode mode) {
    LevelController::ins->StartGame(mode, GameController::THIS->songID, false);
    GameController::THIS->ReplayLevel();
}

}  // namespace

void InGameDebugController::DebugFreePlayGame() { PlayAgain(GameMode::FreePlay); }
void InGameDebugController::DebugNoteUpGame() { PlayAgain(GameMode::FreePlayNoteUp); }
void InGameDebugController::DebugLandscapeGame() { PlayAgain(GameMode::FreePlayLandscape); }
void InGameDebugController::DebugShootingGame() { PlayAgain(GameMode::FreePlayShottingGame); }
void InGameDebugController::DebugTwoBopsterGame() { PlayAgain(GameMode::TwoBopster); }

void InGameDebugController::DebugChangeCharacter() {
    static bool areOthersChosen = false;
    static int index = 0;
    auto& singers = SelectedCharacterResource::Instance();
    if (std::exchange(areOthersChosen, !areOthersChosen)) {
        ServiceRegistry::Instance().UserDataStorage().ClearInUseCharacters();
        singers.SetBoyfriend({});  // which remember them
        singers.SetGirlfriend({});
        singers.SetOpponent({});
    } else {
        Log::Info("Random character index {0}", index++);
        singers.RandomBoyfriendSelect(index);
        singers.RandomGirlfriendSelect(index);
        singers.RandomOPSelect(index);
    }
    GameController::THIS->ReloadScene();
}

void InGameDebugController::DebugSwapCharacter() {
    DebugList::SwapCharacter();
    GameController::THIS->healthBar->UpdateBar(true);
}

void InGameDebugController::DebugNextGame() {
    const std::string& text = inputFieldNextGameIndex->text;
    if (const auto index = ParseNumber<int>(text)) return GameController::THIS->DebugNextGame(*index);
    Log::Info("\"{0}\" is no place in the list of songs", text);
}

void InGameDebugController::DebugSkipTime(int seconds) { GameController::THIS->SkipTime(static_cast<float>(seconds)); }
void InGameDebugController::DebugEndGame() { GameController::THIS->EndSong(); }

void InGameDebugController::OnFrame() {
    GameController& play = *GameController::THIS;
    if (!play.mapData) return panel->SetActive(false);  // its stage is still on the way, or to be chosen
    if (Input::IsKeyDown("F2") && Application::IsInDevelopment()) panel->SetActive(!panel->IsActive());
    if (IsMakersKeyDown("P")) play.isPlaying() ? play.PauseGame() : play.ResumeGame();
    if (IsMakersKeyDown("N") || IsMakersKeyDown("Right")) play.NextLevel();
    if (IsMakersKeyDown("Left")) play.PreviousLevel();
    if (IsMakersKeyDown("R")) play.ReplayLevel();
    if (IsMakersKeyDown("S")) DebugSwapCharacter();
    if (IsMakersKeyDown("C")) DebugChangeCharacter();
    if (IsMakersKeyDown("E")) play.EndSong();
    if (IsMakersKeyDown("D")) play.isOpNoteSameWithPlayer = !play.isOpNoteSameWithPlayer;
    if (IsMakersKeyDown("B") && AdsManager::ins) AdsManager::ins->showBannerView(false);
}

DESCRIBE(InGameDebugController, BASE(Component) FIELDS(panel, inputFieldNextGameIndex)
                                    HANDLERS(DebugFreePlayGame, DebugNoteUpGame, DebugLandscapeGame, DebugShootingGame,
                                             DebugTwoBopsterGame, DebugChangeCharacter, DebugSwapCharacter,
                                             DebugNextGame, DebugSkipTime, DebugGameOver, DebugEndGame))

}  // namespace game
