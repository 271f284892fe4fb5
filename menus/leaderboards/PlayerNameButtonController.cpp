#include "menus/leaderboards/PlayerNameButtonController.h"

#include "content/profile/PlayerDataStore.h"
#include "content/profile/ServiceRegistry.h"
#include "engine/objects/Describe.h"
#include "ui/TextTranslatorUI.h"

namespace game {

void PlayerNameButtonController::OnPlayerNameEdittingButtonClicked() { playerNamePopup->object().SetActive(true); }

void PlayerNameButtonController::OnStart() {
    ShowName(ServiceRegistry::Instance().UserDataStorage().GetPlayerName());
    playerNamePopup->ChangePlayerNameEvent.Add(*this, &PlayerNameButtonController::ShowName);
}

void PlayerNameButtonController::ShowName(std::string name) {
    playerName->text = PlayerNamePopup::Shown(name);
    const bool isWord = PlayerNamePopup::IsAnonymous(name);  // which follows the language; a name doesn't
    playerName->object().Get<InScriptTextTranslatorUI>()->SetOriginText(isWord ? IPlayerDataStore::DEFAULT_NAME : "");
}

DESCRIBE(PlayerNameButtonController,
         BASE(Component) FIELDS(playerNamePopup, playerName) HANDLERS(OnPlayerNameEdittingButtonClicked))

}  // namespace game
