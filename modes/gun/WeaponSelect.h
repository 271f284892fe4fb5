#pragma once

#include <string>
#include <vector>

#include "engine/interface/ScrollArea.h"
#include "engine/interface/Text.h"
#include "modes/gun/WeaponSelectCell.h"

namespace game {

// A list of all weapons at once, with unlocks and a choice of its own: the guns of songs are chosen in
// SelectGunController. A tap selects a weapon, and buttons use it, or open it for an advert.
class WeaponSelect : public Component {
public:
    std::vector<std::string> listDefault;  // ids that are open from the start

    // --- What it is made of
    Ref<Object> tParentIcon;  // the cells stand below it
    Ref<Object> tWeaponShow;
    Ref<Object> gButtonUse, gButtonUnlockAds, gButtonUnlockCoin;
    Ref<Text> tCoinNumber, tName;
    Ref<ScrollArea> scrollRect;

    void Open();
    void Close();
    void OnCellClick(WeaponSelectCell& cell);
    void OnWeaponUse(WeaponSelectCell* cell);                // without one, the selected cell
    void OnCellUnlock(WeaponSelectCell* cell, bool useNow);  // the same
    void UpdateState();                                      // shows all marks anew
    Object* GetWeapon() const;                               // that is selected, or else in use; nothing without cells
    Ref<WeaponSelectCell> selectedCell;

    // --- What its buttons call
    void OnPreviewUse();
    void OnPreviewUnlockWithAds();
    void OnUnlockWithCoin() {}  // nothing is sold yet

private:
    std::vector<WeaponSelectCell*> Cells() const;
    std::string InUseId() const;
    void ShowButtons();

    bool isInitialized_ = false;
};

}  // namespace game
