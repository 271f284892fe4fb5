#include "modes/gun/WeaponSelectCell.h"

#include "engine/objects/Describe.h"
#include "modes/gun/WeaponProperty.h"
#include "modes/gun/WeaponSelect.h"

namespace game {

void WeaponSelectCell::Init(WeaponSelect& list, Object& weapon) {
    BGSelect = list;
    weaponModel = weapon;
}

std::string WeaponSelectCell::GetId() const { return weaponModel ? weaponModel->name : ""; }
std::string WeaponSelectCell::GetDisplayName() const { return WeaponProperty::NameOf(GetId()); }

void WeaponSelectCell::OnClick() {
    if (BGSelect) BGSelect->OnCellClick(*this);
}

DESCRIBE(WeaponSelectCell, BASE(MarkedCell) FIELDS(BGSelect, weaponModel, coin) HANDLERS(OnClick))

}  // namespace game
