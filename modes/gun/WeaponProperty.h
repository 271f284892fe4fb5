#pragma once

#include <string>

#include "core/Game.h"
#include "engine/objects/Object.h"

namespace game {

// How a weapon is shown in lists.
class WeaponProperty : public Component {
public:
    float scale = 1;
    Vector3 offsetPosition, offsetRotation, offsetScale{1, 1, 1};
    std::string description;

    std::string weaponName() const { return NameOf(object().name); }
    static std::string NameOf(std::string id);  // "water-pistol" is "water pistol"
};

}  // namespace game
