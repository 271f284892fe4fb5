#pragma once

#include <string>

#include "ui/DoTrigger.h"

namespace game {

// Says something in the player's language.
class ToastTrigger : public DoTrigger {
public:
    std::string text;  // English

    void Trigger() override;
};

}  // namespace game
