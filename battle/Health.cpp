#include "battle/Health.h"

#include <algorithm>
#include <cmath>
#include <initializer_list>

#include "battle/GameController.h"
#include "battle/hud/PreGameOverController.h"
#include "battle/items/LuckyItemManager.h"
#include "core/GameConstants.h"

namespace game {
namespace {

// The first that is set, or 0.
float FirstSet(std::initializer_list<float> values) {
    const auto* first = std::ranges::find_if(values, [](float value) { return value != -1; });
    return first == values.end() ? 0 : *first;
}

}  // namespace

// --- How much

void Health::ApplyDifficulty(DifficultMode difficulty) {
    const MapDataConfig::Values ofStage = play_.mapData->mapDataConfig.Of(difficulty);
    maxHealth = ofStage.maxHealth;
    bfDamageReceivedRatio = ofStage.bfDamageReceivedRatio;
    hpBonusByLongNoteRatio = GameConstants::HP_BONUS_BY_LONG_NOTE_RATIO;
    ResetHpReduceWhenMissNote(difficulty);
    ResetHPReduceWhenPressWrong(difficulty);
}

void Health::ResetHpReduceWhenMissNote(DifficultMode difficulty) {
    damageReceivedWhenMissNote = FirstSet({play_.mapData->mapDataConfig.Of(difficulty).damageReceivedWhenMissNote,
                                           static_cast<float>(GameConstants::DEFAULT_HP_DAMAGE)});
}

void Health::ResetHPReduceWhenPressWrong(DifficultMode difficulty) {
    const MapData& stage = *play_.mapData;
    damageReceivedWhenPressWrongNote = FirstSet({stage.mapDataConfig.Of(difficulty).damageReceivedWhenPressWrongNote,
                                                 static_cast<float>(stage.hpReduceWhenPressWrong),
                                                 static_cast<float>(GameConstants::DEFAULT_HP_DAMAGE)});
}

// --- What happens

int Health::CostOfMissed(const BoxBase& note) const {
    if (damageReceivedWhenMissNote > 0) return Truncate<int>(damageReceivedWhenMissNote);
    return note.IsLongNote() ? note.calculateLength(note.sizeY) : 1;
}

void Health::ChangeByHit(const BoxBase& note) {
    const MapData& stage = *play_.mapData;
    if (!note.isOpponent) return play_.healthBar->Increase(1);
    if (stage.enemyDamage <= 0) return;
    if (auto& replay = PreGameOverController::Instance) replay->gameOverReason = GameOverReason::OP_DAMAGE;
    DecreaseHP(stage.enemyDamage * bfDamageReceivedRatio, stage.minHPRemainWhenEnemyDamage);
}

void Health::HealByHeld(const BoxBase& note) {
    if (!play_.HealsByLongNotes() || play_.HasEnded()) return;  // or it would bring a lost player back to life
    const int steps = note.calculateLength(note.holdProgress) - 1;
    if (steps <= 0) return;
    const float health = std::trunc(hpBonusByLongNoteRatio * static_cast<float>(steps));
    play_.healthBar->Decrease(-health, play_.mapData->minHPRemainWhenEnemyDamage);
}

void Health::DecreaseHP(float amount, int floor) {
    const Ref<LuckyItemManager>& items = LuckyItemManager::ins;
    const bool isSafe = notDie || play_.IsUnDying() || (items && items->IsNotLoseHpWhenMissNote());
    if (amount > 0 && isSafe) return;
    play_.healthBar->Decrease(amount, floor);
    if (amount > 0 && items) items->GenerateLuckyItem(LuckyItemType::LuckyStar);
}

void Health::RunOut() {
    if (auto& replay = PreGameOverController::Instance) replay->gameOverReason = GameOverReason::NONE;
    play_.healthBar->SetPlayerHealth(0);
}

}  // namespace game
