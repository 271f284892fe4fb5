#pragma once

#include "menus/looks/CharacterResourceCollectionController.h"
#include "menus/looks/ObjectDisplayController.h"

namespace game {

// The player's look: a panel with a list for everything that can be chosen. Each of these opens it with one of them.
class SelectCharacterViewUI : public Component {
public:
    Ref<ObjectDisplayController> objectDisplayController;  // the panel
    Ref<CharacterResourceCollectionController> listBoyfriends;

    void OpenListBoyfriends();

private:
    void Open(CharacterSelect& list);
};

}  // namespace game
