#pragma once

#include <string>

#include "menus/looks/MarkedCell.h"

namespace game {

class WeaponSelect;

// One weapon of a WeaponSelect.
class WeaponSelectCell : public MarkedCell {
public:
    Ref<WeaponSelect> BGSelect;  // its list
    Ref<Object> weaponModel;     // its name is the id of the weapon
    int coin = 0;                // its price; up to 0, an advert opens it

    void Init(WeaponSelect& list, Object& weapon);

    std::string GetId() const;
    std::string GetDisplayName() const;
    void OnClick();
};

}  // namespace game
