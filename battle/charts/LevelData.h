#pragma once

#include <string>
#include <vector>

#include "battle/charts/Chart.h"
#include "engine/objects/Component.h"
#include "engine/storage/Resources.h"

namespace game {

class MapData;
struct MidiAverage;

// The chart of a play: its notes in the order of their times, ready to be played. It needs no object to be read.
class LevelData : public Component, public Chart {
public:
    std::vector<BoxBaseData> boxes;  // those that are played: copies of boxesOriginal, each under the same index
    std::vector<BPMInfo> listBPMChanged;
    float startTime = 0, endTime = 0;
    Ref<MapData> mapData;
    int averageBfMidi = 0, averageOpMidi = 0;  // of PrepareVoiceData and CaculateMidi
    int bfMidiCount = 0, opMidiCount = 0;
    int lastNoteIndex = -1;  // of GetNextNote

    // Reads the chart of that name: from the stage, from the downloads, or from assets/Level. A broken one is logged,
    // and the next place is asked. Without any chart the player returns to the home screen.
    void Init(const std::string& songId, const std::string& chartName, Ref<MapData> stage);
    void Init(const Shared<TextAsset>& chart);  // without notes when it is broken

    float TimePerBeat() const { return 60 / static_cast<float>(bpm); }
    std::vector<BoxBaseData*> GetNextNote(float time);  // those that have become due since the last call

    // How a text becomes notes, in either format. Both throw when it is broken, and then leave everything as it was.
    virtual void LoadV1(const std::string& text);
    virtual void ProcessData();  // also in the middle of a play, after the stage's mapping has changed
    virtual const LevelSong& LoadV2(const std::string& text);

    void CalculateOffsetSortingOrderForEachNote(float noteSpeed);
    void PrepareVoiceData(LevelData& chart, const MapData& stage);  // of a chart that says what is sung
    void CaculateMidi();                                            // and gives notes their lanes by their keys

protected:
    void PrepareBoxes();

private:
    void Clear();
    bool Load(const std::string& text, const std::string& name);
    void Prepare(Chart chart);
    void SetAverages(const MidiAverage& bf, const MidiAverage& op);
};

}  // namespace game
