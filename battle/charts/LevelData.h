#pragma once

#include <optional>
#include <string>
#include <vector>

#include "battle/charts/BoxBaseData.h"
#include "battle/charts/ChartRecords.h"
#include "engine/objects/Component.h"
#include "engine/storage/Resources.h"

namespace game {

class MapData;

// The chart of a play: its notes in the order of their times, ready to be played. It needs no object to be read.
class LevelData : public Component {
public:
    std::vector<BoxBaseData> boxes;          // those that are played
    std::vector<BoxBaseData> boxesOriginal;  // the same as they were written, each under the same index
    std::vector<BPMInfo> listBPMChanged;
    int bpm = 0;
    float offsetSpeed = 0;  // world units in a second, added to the usual speed
    int minLength = 0;
    int numNote = 0;
    float startTime = 0, endTime = 0;
    std::optional<LevelSong> level;  // of a chart in sections
    Ref<MapData> mapData;
    int averageBfMidi = 0, averageOpMidi = 0;
    int bfMidiCount = 0, opMidiCount = 0;
    int lastNoteIndex = -1;  // of GetNextNote

    // Reads the chart of that name: from the stage, from the downloads, or from assets/Level.
    void Init(const std::string& songId, const std::string& chartName, Ref<MapData> stage);
    void Init(const Shared<TextAsset>& chart);

    float TimePerBeat() const { return 60 / static_cast<float>(bpm); }
    std::vector<BoxBaseData*> GetNextNote(float time);  // those that have become due since the last call

    virtual void LoadV1(const std::string& text);
    virtual void ProcessData();  // again after the stage's mapping has changed
    virtual const LevelSong& LoadV2(const std::string& text);

    void CalculateOffsetSortingOrderForEachNote(float noteSpeed);
    void PrepareVoiceData(LevelData& chart, const MapData& stage);  // of a chart that says what is sung
    void CaculateMidi();

protected:
    void PrepareBoxes();
};

}  // namespace game
