#include "modes/gun/WeaponProperty.h"

#include <algorithm>

#include "engine/objects/Describe.h"

namespace game {

std::string WeaponProperty::NameOf(std::string id) {
    std::ranges::replace(id, '-', ' ');
    return id;
}

DESCRIBE(WeaponProperty, BASE(Component) FIELDS(scale, offsetPosition, offsetRotation, offsetScale, description))

}  // namespace game
