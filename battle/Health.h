#pragma once

#include "core/GameMode.h"

namespace game {

class BoxBase;
class GameController;

// What costs the player's health in a play, and what heals it. The HealthBar holds what is left.
class Health {
public:
    static inline bool notDie = false;  // for makers: nothing costs health

    explicit Health(GameController& play) : play_(play) {}

    // --- How much, on this stage and difficulty. A mode and events of the stage can change it after ApplyDifficulty.
    float maxHealth = 0;                   // 0: that of the stage
    float damageReceivedWhenMissNote = 1;  // 0: more for long notes
    float damageReceivedWhenPressWrongNote = 1;
    float bfDamageReceivedRatio = 1;  // of what the opponent's notes cost
    float hpBonusByLongNoteRatio = 1;
    float unDyingUntilTime = 0;  // seconds of the music: after a revival, nothing costs health

    void ApplyDifficulty(DifficultMode difficulty);
    void ResetHpReduceWhenMissNote(DifficultMode difficulty);
    void ResetHPReduceWhenPressWrong(DifficultMode difficulty);

    // --- What happens
    int CostOfMissed(const BoxBase& note) const;
    void ChangeByHit(const BoxBase& note);  // of the player or the opponent
    void HealByHeld(const BoxBase& note);
    static constexpr int noFloor = -1;
    void DecreaseHP(float amount, int floor);  // a negative amount heals
    void RunOut();                             // of a player who has lost for another reason

private:
    GameController& play_;
};

}  // namespace game
