#pragma once

#include "screens/SceneController.h"

namespace game {

// The screen between home and play, with a button for every way to play.
class ModeSelectController : public SceneController {
public:
    static inline Ref<ModeSelectController> ins;  // while the screen is open

    Ref<Object> gCharacterButton;

    void OnClickHome();

protected:
    void OnCreate() override;
    void OnStart() override;
};

}  // namespace game
