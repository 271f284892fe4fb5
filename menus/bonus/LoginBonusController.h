#pragma once

#include "menus/bonus/LoginBonusPopup.h"

namespace game {

// Counts the days on which the player comes, and shows once in a run of the game what can be claimed for them.
class LoginBonusController : public Component {
public:
    Shared<LoginBonusCollection> loginBonusCollection;
    Ref<LoginBonusPopup> loginBonusPopup;
    Ref<Object> btnLoginBonus;  // there while there is a bonus
    Ref<Object> openSign;       // on the button, while something can be claimed

    Shared<LoginBonusMaster> currentBonus;  // of those that are active, the first

    void ShowLoginBonusPopup();
    void CalculateLoginBonusReward();  // for today, if that hasn't been done yet
    void RefreshSign();                // and the button

protected:
    void OnStart() override;

private:
    Routine BeginEachDay();
    void ChooseBonus();
    Routine ShowByItself();
};

}  // namespace game
