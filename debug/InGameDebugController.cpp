#include "debug/InGameDebugController.h"

#include "battle/GameController.h"
#include "core/MakersKeys.h"
#include "engine/base/Text.h"
#include "engine/objects/Describe.h"
#include "engine/services/Application.h"
#include "online/AdsManager.h"

namespace game {

void InGameDebugController::DebugFreePlayGame() { GameController::THIS->DebugFreePlayGame(); }
void InGameDebugController::DebugNoteUpGame() { GameController::THIS->DebugNoteUpGame(); }
void InGameDebugController::DebugLandscapeGame() { GameController::THIS->DebugLandscapeGame(); }
void InGameDebugController::DebugShootingGame() { GameController::THIS->DebugShootingGame(); }
void InGameDebugController::DebugTwoBopsterGame() { GameController::THIS->DebugTwoBopsterGame(); }
void InGameDebugController::DebugChangeCharacter() { GameController::THIS->DebugChangeCharacter(); }

void InGameDebugController::DebugSwapCharacter() {
    GameController::THIS->DebugSwapCharacter();
    GameController::THIS->healthBar->UpdateBar(true);
}

void InGameDebugController::DebugNextGame() {
    const std::string& text = inputFieldNextGameIndex->text;
    if (const auto index = ParseNumber<int>(text)) return GameController::THIS->DebugNextGame(*index);
    Log::Info("\"{0}\" is no place in the list of songs", text);
}

void InGameDebugController::DebugSkipTime(int seconds) { GameController::THIS->SkipTime(static_cast<float>(seconds)); }
void InGameDebugController::DebugGameOver() { GameController::THIS->DebugGameOver(); }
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
    if (IsMakersKeyDown("C")) play.DebugChangeCharacter();
    if (IsMakersKeyDown("E")) play.EndSong();
    if (IsMakersKeyDown("D")) play.isOpNoteSameWithPlayer = !play.isOpNoteSameWithPlayer;
    if (IsMakersKeyDown("B") && AdsManager::ins) AdsManager::ins->showBannerView(false);
}

DESCRIBE(InGameDebugController, BASE(Component) FIELDS(panel, inputFieldNextGameIndex)
                                    HANDLERS(DebugFreePlayGame, DebugNoteUpGame, DebugLandscapeGame, DebugShootingGame,
                                             DebugTwoBopsterGame, DebugChangeCharacter, DebugSwapCharacter,
                                             DebugNextGame, DebugSkipTime, DebugGameOver, DebugEndGame))

}  // namespace game
