#pragma once

#include <vector>

#include "ui/DoTrigger.h"

namespace game {

struct PlayerHealthChange {
    int minHealth = 0, maxHealth = 0;  // both included
    Ref<DoTrigger> animationTrigger;
};

// A second health, for stages that have their own rules: their animations change it, and without it the play is lost.
class PlayerHealth2 : public Component {
public:
    static inline Ref<PlayerHealth2> ins;  // of the running stage, if it has one

    int maxHealth = 20;
    int currentHealth = 20;
    std::vector<PlayerHealthChange> listHealthChangeTrigger;  // after every change, all that hold the health

    // Only while notes move.
    void Change(int delta) { SetHP(currentHealth + delta); }
    void SetHP(int value);

    void RecoverFull();

protected:
    void OnStart() override;

private:
    void Show();
};

}  // namespace game
