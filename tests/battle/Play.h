#pragma once

#include "battle/GameController.h"
#include "tests/Game.h"

// A running play that only notes the events of its chart.
class Play : public game::GameController {
public:
    std::vector<std::string> events;

    float GetAccuracy() const override { return 95; }
    void HandleEvent(game::ZRB::NoteEventItem& item) override;

protected:
    void OnCreate() override { THIS = this; }
    void OnStart() override {}
    void OnFrame() override {}
    void OnLateFrame() override {}
    void OnDestroy() override {}
};
