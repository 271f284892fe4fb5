#include "battle/stage/PlayerHealth2.h"

#include <algorithm>

#include "battle/GameController.h"
#include "engine/objects/Describe.h"

namespace game {

void PlayerHealth2::OnStart() {
    ins = this;
    Show();
}

void PlayerHealth2::SetHP(int value) {
    if (!GameController::THIS || !GameController::THIS->isPlaying()) return;
    currentHealth = std::max(0, std::min(value, maxHealth));
    Show();
    if (currentHealth < 1) GameController::THIS->PreGameOver();
}

void PlayerHealth2::RecoverFull() {
    currentHealth = maxHealth;
    Show();
}

void PlayerHealth2::Show() {
    for (const PlayerHealthChange& change : listHealthChangeTrigger) {
        const bool holds = change.minHealth <= currentHealth && currentHealth <= change.maxHealth;
        if (holds && change.animationTrigger) change.animationTrigger->Trigger();
    }
}

DESCRIBE(PlayerHealthChange, FIELDS(minHealth, maxHealth, animationTrigger))
DESCRIBE(PlayerHealth2,
         BASE(Component) FIELDS(maxHealth, currentHealth, listHealthChangeTrigger) HANDLERS(Change, SetHP, RecoverFull))

}  // namespace game
