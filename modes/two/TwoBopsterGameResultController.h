#pragma once

#include "menus/results/GameResultSceneController.h"
#include "modes/two/TwoBopsterGameResult.h"

namespace game {

// The scene after a play for two. What goals get to know of the play, they have heard at its end.
class TwoBopsterGameResultController : public GameResultSceneController {
public:
    Ref<TwoBopsterGameResult> twoBopsterGameResult;

    void ShowGameResult() override;
};

}  // namespace game
