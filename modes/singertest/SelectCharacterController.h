#pragma once

#include "common/SceneController.h"
#include "modes/singertest/ListCharacterController.h"

namespace game {

// Where the player chooses whose voice to try, and with which song. It is a panel of the mode selection.
class SelectCharacterController : public SceneController {
public:
    Ref<ListCharacterController> listCharacterController;

    void OnBackButtonClick();  // of a scene of its own

protected:
    void OnEnable() override;
    void OnStart() override;
};

}  // namespace game
