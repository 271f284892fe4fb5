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

void WeaponSelectCell::UpdateStatus(bool locked, bool selected, bool inUse) {
    isLock = locked;
    isSelect = selected;
    isInUse = inUse;
    gLock->SetActive(locked);
    gSelect->SetActive(selected);
    gInUse->SetActive(inUse);
}

DESCRIBE(WeaponSelectCell,
         BASE(Component) FIELDS(BGSelect, weaponModel, coin, gLock, gSelect, gInUse) HANDLERS(OnClick))

}  // namespace game
