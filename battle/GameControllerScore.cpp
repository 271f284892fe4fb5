#include <algorithm>
#include <cmath>

#include "battle/GameController.h"
#include "battle/hud/GameUI.h"
#include "battle/hud/PreGameOverController.h"
#include "battle/items/LuckyItemManager.h"
#include "battle/rules/NoteTiming.h"
#include "battle/rules/PlayScoring.h"
#include "content/LevelController.h"
#include "engine/services/Haptics.h"

namespace game {
namespace {

template <class Handler>
void Tell(const std::vector<Ref<Handler>>& handlers, float value) {
    for (const Ref<Handler>& handler : handlers) {
        if (handler && handler->object().IsActiveInHierarchy()) handler->OnGameValueChange(value);
    }
}

}  // namespace

// --- Hits and misses

float GameController::GetJudgeUnit() const { return NoteTiming::JudgeUnit(boxSpeed, baseSpeed); }

BonusTextState GameController::GetTouchAccuracy(const BoxBase& note) const {
    return NoteTiming::Judge(note.DistanceToLine(), GetJudgeUnit());
}

BonusTextState GameController::PlayBoxTouchedEffectText(BoxBase& note) {
    const BonusTextState state = GetTouchAccuracy(note);
    const float late = -note.DistanceToLine() / boxSpeed;
    ShowHit(state, FormatValue(std::trunc(late * 100000) / 100).Text() + "ms");
    return state;
}

void GameController::PlayBoxTouchedEffectTextByState(BonusTextState state) { ShowHit(state, ""); }

void GameController::ShowHit(BonusTextState state, const std::string& text) {
    ++combo;
    switch (state) {
        case BonusTextState::PERFECT:
            matchRecorder->perfectCount = ++perfectCount;
            break;
        case BonusTextState::GOOD:
            matchRecorder->goodCount = ++goodCount;
            break;
        case BonusTextState::COOL:
            matchRecorder->coolCount = ++coolCount;
            break;
        case BonusTextState::BAD:
            ++badCount;
            break;
    }
    hitEffects.ShowText(state, text);
}

void GameController::TruePressButton(bool isOpponent) {
    mainCamera->timeSinceLastHit = 0;
    if (!isOpponent) Haptics::Play(Haptic::MediumImpact);
    const Ref<Character>& singer = isOpponent ? mapData->opPlayer : mapData->myPlayer;
    const bool hasOwnVoice = mapData->HasVoicePlayer() && singer && singer->IsVoiceEnabled();
    if (!hasOwnVoice) musicController->musicPlayer->SetVolume(true, 1);
}

void GameController::HandleTouchSuccessNote(BoxBase& note) {
    if (!note.isOpponent) lastHitBox = note;
    health.ChangeByHit(note);
}

void GameController::OnTouchedBox(BoxBase& note) { onTouchBox.Raise(note); }

void GameController::MissNote(int lane, int damage, const std::string& tag) {
    if (PreGameOverController::Instance) PreGameOverController::Instance->gameOverReason = GameOverReason::MISS_NOTE;
    ApplyMiss(lane, damage, tag);
}

void GameController::ApplyMiss(int lane, int damage, const std::string& tag) {
    health.DecreaseHP(static_cast<float>(damage), 0);
    for (const Ref<Character>& singer : mapData->GetMyPlayer(tag)) {
        if (singer) singer->MissNote(lane);
    }
    musicController->musicPlayer->SetVolume(true, 0);
    matchRecorder->missCount = ++missCount;
    combo = 0;
    gameUI->UpdateScoreInfo();
    onMissOrWrongTapBox.Raise(nullptr);
    OnUpdateAccuracy();
}

// --- Points

int GameController::GetScoreTouchedBonus(BonusTextState state) const {
    switch (state) {
        case BonusTextState::PERFECT:
            return combo + SCORE_TOUCHED_PERFECT - 1;
        case BonusTextState::GOOD:
            return SCORE_TOUCHED_GOOD;
        case BonusTextState::COOL:
            return SCORE_TOUCHED_COOL;
        case BonusTextState::BAD:
            return 0;
    }
    return 0;
}

int GameController::GetScoreBonusByGameSpeed() const { return static_cast<int>((gameSpeed - 1) * 10); }
int GameController::GetScoreBonusBySpeed() const { return static_cast<int>(std::max(boxSpeed - baseSpeed, 0.0f)); }

void GameController::AddScore(int points) {
    const float boost = LuckyItemManager::ins ? LuckyItemManager::ins->GetScoreBoost() : 1;
    updateScore(Truncate<int>(score + std::trunc(static_cast<double>(boost) * points)));
}

void GameController::updateScore(int value) {
    if (LevelController::ins->isBotPlay) return;
    matchRecorder->score = score = value;
    gameUI->UpdateScoreInfo();
}

float GameController::GetAccuracy() const {
    return PlayScoring::Accuracy({perfectCount, goodCount, coolCount, badCount, missCount});
}
float GameController::GetPerfectPercent() const {
    return PlayScoring::PerfectPercent(perfectCount, countedPassedBoxCount);
}
int GameController::GetTopPercent() const { return PlayScoring::TopPercent(GetAccuracy(), GetPerfectPercent()); }

void GameController::OnUpdateAccuracy() { Tell(mapData->listGameAccuracyChangeHandlers, GetAccuracy()); }

// --- Health

bool GameController::IsUnDying() const { return musicController->GetCurrentTimePlay() < health.unDyingUntilTime; }
void GameController::OnUpdateHealthBar() {
    if (mapData) Tell(mapData->listGameHealthChangeHandlers, healthBar->PlayerShare());
}

void GameController::ApplyDifficultyConfig(DifficultMode difficulty) {
    health.ApplyDifficulty(difficulty);
    const MapDataConfig::Values ofStage = mapData->mapDataConfig.Of(difficulty);
    notes.minTimeBetweenTwoNote = ofStage.minTimeBetweenTwoNote;
    notes.minTimeBetweenTwoSpecialNote = ofStage.minTimeBetweenTwoSpecialNote;
    mapData->mapDataConfigV2.GetCurrentConfig().ApplyToMap(*mapData);
}

}  // namespace game
