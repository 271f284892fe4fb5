#include "modes/two/TwoBopsterGameResultController.h"

#include "engine/objects/Describe.h"
#include "meta/DataTransaction.h"

namespace game {

void TwoBopsterGameResultController::ShowGameResult() {
    const auto match = DataTransaction::Instance().twoBopsterGamePlay;
    twoBopsterGameResult->Show(match ? *match : TwoPlayerMatch());  // without one, the scene was opened by itself
}

DESCRIBE(TwoBopsterGameResultController, BASE(GameResultSceneController) FIELDS(twoBopsterGameResult))

}  // namespace game
