#pragma once

#include "engine/storage/Template.h"
#include "menus/bonus/LoginBonusItem.h"

namespace game {

// The days of a login bonus, and a button that claims the first one that is open.
class LoginBonusPopup : public InScriptTextTranslatorUI {
public:
    void Show(Shared<LoginBonusMaster> bonusToShow);
    void Hide();
    void Claim();  // one day for each press
    void RefreshClaimButton();
    void OnUpdateTextLandguage() override;

    Shared<LoginBonusMaster> bonus;
    std::string builtBonusId;  // whose days are in the container

    // --- What it is made of
    Ref<Object> container;
    Shared<Template> itemPrefab;  // a LoginBonusItem
    Ref<Text> loginDayTxt;        // on how many days the player has come
    Ref<Object> btnClaim;

private:
    void BuildDays();
    void AfterClaim();
    Routine CloseWithPresent();  // the last one that waited: there is nothing more to do here
};

}  // namespace game
