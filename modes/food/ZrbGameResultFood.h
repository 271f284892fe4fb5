#pragma once

#include "menus/results/ZrbGameResult.h"

namespace game {

// Tells what was eaten, dish by dish.
class ZrbGameResultFood : public ZrbGameResult {
public:
    Ref<Object> eaten;             // where it is shown,
    Shared<Template> eatenPrefab;  // each on an Image of this

protected:
    Routine RevealResult() override;
    void SetupButtons() override;

private:
    Routine ShowEaten();
};

}  // namespace game
