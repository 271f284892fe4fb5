#pragma once

#include <vector>

#include "core/Game.h"
#include "core/GameMode.h"
#include "engine/objects/Component.h"

namespace game {

// Chooses a difficulty, beginning with the last choice. It is only written into the LevelController by what starts a
// play.
class SelectMode : public Component {
public:
    DifficultMode currentDifficultMode = DifficultMode::normal;
    std::vector<Ref<Object>> listDifficultMode;  // one for each difficulty; that of the current one is shown
    Action onValueChanged;

    void NextMode();
    void PreviousMode();
    void OnClickCurrentMode() { NextMode(); }
    void SetDifficulty(DifficultMode difficulty);  // without an advert, and without telling anybody

protected:
    void OnStart() override;

private:
    void Step(int by);

    bool isSet_ = false;  // perhaps before it was first shown
};

}  // namespace game
