#pragma once

#include "screens/SceneController.h"

namespace game {

// The first screen. While the player looks at it, it loads the next one, so that the play button leads there at once.
class HomeController : public SceneController {
public:
    void EnterGame();

protected:
    void OnCreate() override;
    void OnStart() override;

private:
    Routine HomeLoadingRoutine();

    std::string nextScene_;  // the mode selection, or at the very first start the play of a song
};

}  // namespace game
