#pragma once

#include <vector>

#include "core/Game.h"
#include "engine/draw/Material.h"
#include "engine/objects/Component.h"

namespace game {

// Gives a material one of several colours, on everything that is made of it.
class ChangeMaterialColor : public Component {
public:
    Shared<Material> targetMaterial;
    std::vector<Color> colors;

    void ChangeColor();
};

}  // namespace game
