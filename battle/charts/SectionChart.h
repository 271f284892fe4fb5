#pragma once

#include <string_view>

#include "battle/charts/Chart.h"

namespace game {

inline bool IsSectionChart(std::string_view text) { return text.find("sectionNotes") != std::string_view::npos; }

// Reads a chart that gives its notes in sections, each as [time, lane, length, tag, midi] with milliseconds; the last
// two may be missing:
//
//     {"song": {"song": "Night Shift", "bpm": 120, "speed": 1.2, "notes": [
//         {"mustHitSection": true, "sectionNotes": [[1500, 0, 0], [2000, 3, 750, "hurt", 62]]},
//         {"changeBPM": true, "bpm": 140, "sectionNotes": []}]}}
//
// Throws when the text is broken.
Chart ReadSectionChart(std::string_view text);

}  // namespace game
