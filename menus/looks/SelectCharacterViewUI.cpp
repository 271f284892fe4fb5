#include "menus/looks/SelectCharacterViewUI.h"

#include "engine/objects/Describe.h"

namespace game {

void SelectCharacterViewUI::OpenListBoyfriends() { Open(*listBoyfriends); }

void SelectCharacterViewUI::Open(CharacterSelect& list) {
    objectDisplayController->Show();
    list.Open();
}

DESCRIBE(SelectCharacterViewUI,
         BASE(Component) FIELDS(objectDisplayController, listBoyfriends) HANDLERS(OpenListBoyfriends))

}  // namespace game
