#pragma once

#include <vector>

#include "core/GameMode.h"
#include "engine/objects/Component.h"

namespace game {

// What has to hold for an object to be shown: see ObjectEnableController.
class BaseObjectEnableCondition : public Component {
public:
    virtual bool IsEnabled() const = 0;
};

// The player has selected one of these modes; or with `notInMode`, none of them.
class ObjectEnableByGameModeCondition : public BaseObjectEnableCondition {
public:
    std::vector<GameMode> gameModes;
    bool notInMode = false;

    bool IsEnabled() const override;
};

}  // namespace game
