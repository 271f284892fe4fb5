#pragma once

#include <memory>
#include <string>
#include <vector>

#include "battle/charts/LevelData.h"

namespace game {

// A note as the ball meets it: a long one is cut into slices, one for each platform.
struct ChartNote {
    int index = 0;         // in the list, before that is sorted
    float time = 0;        // seconds of the music
    int lane = 0;          // the direction that is sung: 0 to 3, and 4 to 7 for the same ones
    bool mustHit = false;  // of the player's side
    float length = 0;      // seconds; of the whole note, also for a slice
    bool isSlice = false;  // the second one of a long note, or a later one
    bool isLastSlice = false;
    std::string tag;
    ChartNote *previous = nullptr, *next = nullptr;  // the slices of a note follow one another, whatever lies between
};

namespace Skylane {

// The chart of a play with the ball: one list with the notes of both sides, in the order of their times.
class SkylaneLevelData : public LevelData {
public:
    std::vector<std::unique_ptr<ChartNote>> listNotesData;

    void LoadV1(const std::string& text) override;
    const LevelSong& LoadV2(const std::string& text) override;
    void SwapData();  // each side gets the notes of the other

private:
    void TakeNotes();  // out of the battle's lists
    void SliceLongNotes();
    void LinkNeighbours();
    void SortByTime();
};

}  // namespace Skylane
}  // namespace game
