#pragma once

#include <vector>

#include "core/Game.h"
#include "engine/storage/Template.h"

namespace game {

// The guns that players choose from, in their order.
class GunsConfig : public Asset {
public:
    std::vector<Shared<Template>> listGuns;  // each has a GunController
};

}  // namespace game
