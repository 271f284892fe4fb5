#pragma once

#include <span>
#include <vector>

#include "battle/charts/BoxBaseData.h"
#include "battle/charts/ChartRecords.h"

namespace game {

class NoteMappingData;

// What becomes of the notes of a chart before they are played. All lists are in the order of their times.

void MoveUpperLanes(std::span<BoxBaseData> notes, const NoteMappingData& mapping);  // 4 to 7, to the other side

// Up to the last change of tempo.
std::vector<BPMInfo> FindTempoSegments(std::span<const BoxBaseData> notes, int bpm);

// Looks notes up as they were written, so that a mapping that is applied again finds the same. Notes that were handed
// out stay as they are.
void MapNotes(std::span<BoxBaseData> notes, std::span<const BoxBaseData> written, const NoteMappingData& mapping);

// Leaves two notes, drawn at random, of every chord in which the player has one. When the sides are swapped, the player
// has those of the opponent.
void ThinChords(std::span<BoxBaseData> notes, int bpm, bool isSwapped);

// Puts notes above the later ones of their lane and side that they overlap on the screen; the first one stays below.
void StackNotes(std::span<BoxBaseData> notes, float noteSpeed);

}  // namespace game
