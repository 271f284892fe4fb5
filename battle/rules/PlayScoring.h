#pragma once

// What a play is worth.
namespace game::PlayScoring {

struct Hits {
    int perfect = 0, good = 0, cool = 0, bad = 0, missed = 0;  // notes, and with the missed ones also wrong taps
};

// In percent, cut to two decimals.
float Accuracy(const Hits& hits);                    // 100 before the first note
float PerfectPercent(int perfect, int passedNotes);  // 0 before the first note has passed

int TopPercent(float accuracy, float perfectPercent);  // 1 is the best, 99 the worst

}  // namespace game::PlayScoring
