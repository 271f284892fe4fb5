#pragma once

#include "battle/GameController.h"

namespace game {

// The notes rise to a row of targets at the top, where they are judged; the fingers stay at the row below. What a
// direction changes is in the base already, where isNoteDownToUp says so.
class DTUGameController : public GameController {
public:
    Ref<Object> desk;  // the row for the fingers lies on it, and notes come out from under it

protected:
    void OnTapAreaChanged() override;
    std::string SelectionScene() const override;  // also from an event
};

}  // namespace game
