#pragma once

#include <optional>
#include <string>
#include <vector>

#include "battle/charts/BoxBaseData.h"
#include "battle/charts/ChartRecords.h"

namespace engine {
class Json;
}

namespace game {

// A chart as it is written. SectionChart.h and TrackChart.h read the two formats.
struct Chart {
    std::vector<BoxBaseData> boxesOriginal;
    int bpm = 0;                     // at the start
    float offsetSpeed = 0;           // world units in a second, added to the usual speed
    int minLength = 0;               // for notes without a length
    int numNote = 0;                 // a play creates no more
    std::optional<LevelSong> level;  // of a chart in sections
};

// A tag may be written as any kind of value.
std::string ReadNoteTag(const Json& value);

}  // namespace game
