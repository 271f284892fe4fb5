#pragma once

#include "core/Game.h"
#include "engine/interface/Button.h"

namespace game {

// Asks before the game ends. The back key opens it where it leads nowhere else.
class ExitGamePopup : public Component {
public:
    Ref<Button> btnYes;
    Ref<Button> btnNo;
    Ref<Object> gShow;  // what is shown and hidden; this component has to stay active

    void Show() { gShow->SetActive(true); }
    void Hide() { gShow->SetActive(false); }

protected:
    void OnCreate() override;
    void OnFrame() override;
};

}  // namespace game
