#pragma once

#include "menus/leaderboards/PlayerNamePopup.h"

namespace game {

// Shows the player's name, and lets it be changed.
class PlayerNameButtonController : public Component {
public:
    Ref<PlayerNamePopup> playerNamePopup;
    Ref<Text> playerName;  // beside an InScriptTextTranslatorUI

    void OnPlayerNameEdittingButtonClicked();

protected:
    void OnStart() override;

private:
    void ShowName(std::string name);
};

}  // namespace game
