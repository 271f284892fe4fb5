#pragma once

#include <string_view>

#include "battle/charts/Chart.h"

namespace game {

// Reads a chart that gives its notes in rows, with all times in seconds:
//
//     {"bpm": 120, "speed_offset": 0.5, "min_length": 0, "num_note": 2, "track_1": [{"notes": [
//         [{"note_id": 0, "start_time": 1.5, "mustHitSection": true}],
//         [{"note_id": 3, "start_time": 2, "length": 0.75, "note_tag": "hurt", "bpm": 140, "midi": 62}]]}]}
//
// Instead of an array there may be an object, and its members are read in their order. Most names can be written short:
// "b1" is "start_time". Throws when the text is broken.
Chart ReadTrackChart(std::string_view text);

}  // namespace game
