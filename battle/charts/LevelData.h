#pragma once

#include <string>
#include <vector>

#include "battle/charts/Chart.h"
#include "engine/objects/Component.h"
#include "engine/storage/Resources.h"

namespace game {

class MapData;
struct MidiAverage;

// The chart of a play: its notes in the order of their times, ready to be played. It needs no object to be read:
//
//     LevelData chart;
//     chart.Init(song.id, song.GetAudioFileName() + "-hard", stage);
class LevelData : public Component, public Chart {
public:
    // Those that are played: copies of boxesOriginal, each under the same index. They stay in place until the next
    // Init.
    std::vector<BoxBaseData> boxes;
    std::vector<BPMInfo> listBPMChanged;  // up to the last change of tempo
    float startTime = 0, endTime = 0;     // seconds; what a scene wants to be played of the song
    Ref<MapData> mapData;
    int averageBfMidi = 0, averageOpMidi = 0;  // how high each side sings, by PrepareVoiceData or CaculateMidi
    int bfMidiCount = 0, opMidiCount = 0;      // the notes that count for it
    int lastNoteIndex = -1;                    // the last one that GetNextNote has handed out

    // Reads the chart of that name: from the stage, from the downloads, or from assets/Level. A broken one is logged,
    // and the next place is asked. Without any chart the player returns to the home screen.
    void Init(const std::string& songId, const std::string& chartName, Ref<MapData> stage);
    void Init(const Shared<TextAsset>& chart);  // without notes when it is broken

    float TimePerBeat() const { return 60 / static_cast<float>(bpm); }
    struct Tempo {
        int bpm = 0;
        float since = 0;  // seconds; its beats are counted from there
        bool operator==(const Tempo&) const = default;
    };
    Tempo TempoAt(float time) const;
    BPMInfo PartAt(float time) const;                   // also behind the last change
    std::vector<BoxBaseData*> GetNextNote(float time);  // those that have become due since the last call

    // How a text becomes notes, in either format. Both throw when it is broken, and then leave everything as it was.
    virtual void LoadV1(const std::string& text);
    virtual void ProcessData();  // also in the middle of a play, after the stage's mapping has changed
    virtual const LevelSong& LoadV2(const std::string& text);

    void CalculateOffsetSortingOrderForEachNote(float noteSpeed);

    // For a chart of what is sung: finds out who sings each note, from the chart that is played.
    void PrepareVoiceData(LevelData& chart, const MapData& stage);
    // For the test of a character, who sings the notes that are played: their pitch becomes their lane.
    void CaculateMidi();

protected:
    void PrepareBoxes();

private:
    void Clear();
    bool Load(const std::string& text, const std::string& name);
    void Prepare(Chart chart);
    void SetAverages(const MidiAverage& bf, const MidiAverage& op);
};

}  // namespace game
