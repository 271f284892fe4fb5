#include "modes/ball/SkylaneGameController.h"

#include <algorithm>

#include "battle/events/EventHandler.h"
#include "core/GameConstants.h"
#include "core/routines/DelayedAction.h"
#include "engine/objects/Describe.h"
#include "modes/ball/SkylaneGameManager.h"

namespace game {
namespace Skylane {

// --- Start

void SkylaneGameController::OnMapReady(MapData&) { baseSpeed = SkylaneTuning::BaseSpeed; }

void SkylaneGameController::StartIntroAnimations() {
    ClearMapAnimations();
    GameController::StartIntroAnimations();
}

void SkylaneGameController::ApplyDifficultyConfig(DifficultMode difficulty) {
    constexpr float leastDamage = 2;  // the ball lands on half of the platforms by itself, and each of them heals 1
    GameController::ApplyDifficultyConfig(difficulty);
    health.damageReceivedWhenPressWrongNote = std::max(health.damageReceivedWhenMissNote, leastDamage);
}

void SkylaneGameController::OnLevelLoaded() {
    ZRB::EventHandler::ins->ResetNoteEvents();
    if (IsChartSwapped()) Music().Chart().SwapData();
    SkylaneGameManager::ins->player->ChangeSpeed();
    SkylaneGameManager::ins->InitGame();
}

Shared<Sprite> SkylaneGameController::ArrowOf(int lane) const {
    return boxSquarePrefab->Root().Get<BoxBase>()->iconSpriteList[static_cast<std::size_t>(lane % 4)];
}

void SkylaneGameController::OnMusicStarted() {
    GameController::OnMusicStarted();
    SkylaneGameManager::ins->StartGame();
}

// --- The play

void SkylaneGameController::MoveNotes() {
    const float now = musicController->GetCurrentTimePlay() - GetNoteTimeOffset();
    const ChartNote* due = Music().GetOpNoteByTime(now, isMustHit);
    if (!due) return;
    Sing(*due, false);
    TruePressButton(true);
    OnBoxTriggerPrefectLine(*due);
}

// After a change of speed, or a jump of the music.
void SkylaneGameController::RepositionNotes() {
    GameController::RepositionNotes();
    if (!isLevelLoaded) return;
    Player& ball = *SkylaneGameManager::ins->player;
    LevelGenerator& road = *SkylaneGameManager::ins->levelGenerator;
    ball.ChangeSpeed();
    if (ball.IsOnItsWay()) return road.Reposition();
    const bool wasMoving = ball.isMoving;
    road.Init();
    ball.Reset();
    if (wasMoving) ball.StartMoving();
}

void SkylaneGameController::Sing(const ChartNote& note, bool isPlayer) {
    const Ref<Character>& singer = isPlayer ? mapData->myPlayer : mapData->opPlayer;
    if (!singer) return;
    if (note.length <= 2 * SkylaneTuning::LongNoteSlice) {
        singer->Sing(note.lane);
    } else if (!note.isSlice) {
        singer->SingLongStart(note.lane);
    } else if (note.isLastSlice) {
        singer->SingLongEnd(note.lane);
    }
}

void SkylaneGameController::OnBoxTriggerPrefectLine(const ChartNote& note) {
    if (mainCamera->TimeSinceTurn() <= GameConstants::MIN_FOCUS_CHANGE_TIME) return;
    const bool isTurnOver = note.next && note.next->mustHit != note.mustHit;  // who comes next is shown in time
    const bool isPlayer = isTurnOver ? note.next->mustHit : note.mustHit;
    if (isTurnOver || !note.previous || mainCamera->isFocusOnOpponent == isPlayer) TurnTo(isPlayer, note.tag);
}

void SkylaneGameController::TurnTo(bool isPlayer, const std::string& tag) {
    const auto& singers = isPlayer ? mapData->GetMyPlayer(tag) : mapData->GetOpPlayer(tag);
    mainCamera->TurnTo(singers.front().Get(), !isPlayer);
}

// --- Pause, loss and revival: the ball waits on the platform that it has left last

void SkylaneGameController::PauseGame() {
    GameController::PauseGame();
    const Ref<Player>& ball = SkylaneGameManager::ins->player;
    if (ball->isMoving) ball->Revive();
}

// The notes may have another delay now, and the road lies elsewhere. Without a note, the ball waits where the music is.
void SkylaneGameController::ResumeGame() {
    GameController::ResumeGame();
    if (!isLevelLoaded || !isPreparing()) return;
    Player& ball = *SkylaneGameManager::ins->player;
    Platform& last = *ball.fromPlatform;
    if (!last.noteData) last.timePlay = musicController->GetCurrentTimePlay() - GetNoteTimeOffset();
    SkylaneGameManager::ins->levelGenerator->Reposition();
    ball.Revive();
}

void SkylaneGameController::ShowGameOver() {
    StartRoutine(DelayedAction::Run(1, [this] { GameController::ShowGameOver(); }));
}

void SkylaneGameController::Revival(bool half) {
    const bool isLost = gameState == GameState::GAME_OVER && revivalRoutine.IsDone();
    GameController::Revival(half);
    if (isLost) SkylaneGameManager::ins->player->Revive();
}

}  // namespace Skylane

DESCRIBE(Skylane::SkylaneGameController, BASE(GameController))

}  // namespace game
