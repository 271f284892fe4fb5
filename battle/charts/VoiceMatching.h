#pragma once

#include <span>

#include "battle/charts/BoxBaseData.h"

namespace game {

// Finds out who sings the notes of a voice chart: the singer of a note that is played close to them, and else that of
// the voice before. Both lists are in the order of their times; `before` and `after` are seconds. When the sides are
// swapped, the player sings what the opponent plays.
void MatchVoices(std::span<BoxBaseData> voices, std::span<BoxBaseData> played, float before, float after,
                 bool isSwapped);

// How high a side sings, as a MIDI key.
struct MidiAverage {
    long long sum = 0;
    int count = 0;

    void Add(int midi) {
        sum += midi;
        ++count;
    }
    int Value() const { return count > 0 ? static_cast<int>(sum / count) : 0; }
};

}  // namespace game
