#pragma once

#include "menus/results/ZrbGameResult.h"

namespace game {

// Tells what was eaten, dish by dish.
class ZrbGameResultFood : public ZrbGameResult {
public:
    Ref<Object> eaten, tower;      // what was eaten, and the empty plates
    Shared<Template> eatenPrefab;  // with an Image
    Shared<Template> platePrefab;

protected:
    Routine RevealResult() override;
    void SetupButtons() override {}  // they are always the same

private:
    Routine ShowEaten();
};

}  // namespace game
