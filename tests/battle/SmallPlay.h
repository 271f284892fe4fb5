#pragma once

#include "battle/GameController.h"
#include "tests/Game.h"

// A play on a bare stage: the real notes, music and rules, without a screen around them. The lanes stand at x = -2.4,
// -0.8, 0.8 and 2.4; notes need 1.76 s from where they appear down to the line at y = -3, or up to that at y = 3.
class SmallPlay : public game::GameController {
public:
    struct Written {  // a note of the chart
        float start;
        int lane = 0;
        float length = 0;
        bool isOpponent = false;
    };
    static SmallPlay& Open(World& world, const std::vector<Written>& chart, bool isNoteDownToUp = false);

    void Begin(bool isPause = false);  // what follows the count-in, also that after a pause

    struct Crossing {
        float start, music;
    };
    std::vector<Crossing> crossings;  // of the line, in their order
    std::vector<game::BonusTextState> hits;

    float MusicTime() const { return musicController->GetCurrentTimePlay(); }
    game::BoxBase* FindNote(float start) const;
    game::MusicController& Music() const { return *musicController; }
    using GameController::ApplyDifficultyConfig;
    using GameController::ResetPools;

    void OnBoxTriggerPrefectLine(game::BoxBase& note) override;
    game::BonusTextState PlayBoxTouchedEffectText(game::BoxBase& note) override;

protected:
    void OnStart() override {}
};
