#pragma once

#include "core/Game.h"
#include "engine/objects/Component.h"

namespace game {

class SelectCharacterViewUI;

// Beside the songs: buttons that lead to the lists of looks, where the scene has a SelectCharacterViewUI. The character
// tests have no such choice, and hide it.
class BoostItemUI : public Component {
public:
    void OnClickListMaps();
    void OnClickListSongs();
    void OnClickTouchEffectButton();
    void OnClickComboTextButton();
    void OnClickListBoyfriends();
    void OnClickListNotes();
    void OnClickListHealthBars();

protected:
    void OnStart() override;

private:
    static void Open(void (SelectCharacterViewUI::*list)());
};

}  // namespace game
