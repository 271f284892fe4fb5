/*
 * Sets the colour of a shared material to a random entry of a list, on request.
 */
#include "battle/effects/ChangeMaterialColor.h"

#include "engine/base/Random.h"
#include "engine/objects/Describe.h"

namespace game {

void ChangeMaterialColor::ChangeColor() {
    // Without a material or colours, the old colour stays.
    if (!targetMaterial || colors.empty()) return;
    targetMaterial->color = colors[Random::Range(0, static_cast<int>(colors.size()))];
}

DESCRIBE(ChangeMaterialColor, BASE(Component) FIELDS(targetMaterial, colors) HANDLERS(ChangeColor))

}  // namespace game
