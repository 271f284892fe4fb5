#include "menus/looks/BoostItemUI.h"

#include "content/LevelController.h"
#include "engine/objects/Describe.h"
#include "engine/scenes/Scenes.h"
#include "menus/looks/SelectCharacterViewUI.h"

namespace game {

void BoostItemUI::OnStart() {
    const GameMode mode = LevelController::ins->gameMode;
    object().SetActive(mode != GameMode::CharacterTest && mode != GameMode::CharacterTestV2);
}

void BoostItemUI::OnClickListMaps() { Open(&SelectCharacterViewUI::OpenListMaps); }
void BoostItemUI::OnClickListSongs() { Open(&SelectCharacterViewUI::OpenListSongs); }
void BoostItemUI::OnClickTouchEffectButton() { Open(&SelectCharacterViewUI::OpenListTouchEffect); }
void BoostItemUI::OnClickComboTextButton() { Open(&SelectCharacterViewUI::OpenListComboText); }
void BoostItemUI::OnClickListBoyfriends() { Open(&SelectCharacterViewUI::OpenListBoyfriends); }
void BoostItemUI::OnClickListNotes() { Open(&SelectCharacterViewUI::OpenListNotes); }
void BoostItemUI::OnClickListHealthBars() { Open(&SelectCharacterViewUI::OpenListHealthBars); }

void BoostItemUI::Open(void (SelectCharacterViewUI::*list)()) {
    if (auto looks = Scenes::Find<SelectCharacterViewUI>(Search::IncludeInactive)) (looks->*list)();
}

DESCRIBE(BoostItemUI,
         BASE(Component) HANDLERS(OnClickListMaps, OnClickListSongs, OnClickTouchEffectButton, OnClickComboTextButton,
                                  OnClickListBoyfriends, OnClickListNotes, OnClickListHealthBars))

}  // namespace game
