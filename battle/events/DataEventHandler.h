#pragma once

#include <vector>

#include "battle/events/NoteEvents.h"
#include "engine/objects/Component.h"
#include "engine/storage/Resources.h"

namespace engine {
class Json;
}

namespace game {

// On a stage, or below it: what happens there at moments of the song. listNoteEvents says what, and when. Where none of
// them says when, the moments come from files, and each looks for an item with its tag:
//
//     <DataEventHandler eventLua="maps/laundromat/storm"><listNoteEvents>
//         <item noteTag="thunder()" triggerType="Screen_Shake" mappingEventData1="0.3, 0.2"/>
//     </listNoteEvents></DataEventHandler>
class DataEventHandler : public Component {
public:
    static inline Ref<DataEventHandler> ins;

    std::vector<ZRB::NoteEventItem> listNoteEvents;
    Shared<TextAsset> asset;            // a chart whose notes are events: [ms, id, name, value 1, 2, 3], tagged "name"
    bool isConvertEventV1ToV2 = false;  // they are tagged "name-value 1-value 2", as the newer ones are
    Shared<TextAsset> eventJsonV2;      // newer events: [ms, [[name, value 1, 2, 3], …]]
    Shared<TextAsset> eventLua;         // see EventScriptReader
    bool isShakePostion = true;         // what Screen_Shake moves
    bool isShakeRotation = false;
    bool isShakeScale = false;

    void TriggerEvent(float time);     // all up to that second of the music, each once
    void SkipEventToTime(float time);  // as if they had been

    std::vector<NoteEventData> listNoteEventsDataRuntime;  // the moments
    void ExportNoteEventData();                            // makes them from listNoteEvents,
    void ExportNoteEventDataFromJson();                    // and adds those of the files
    void SetData(Shared<TextAsset> events) { eventJsonV2 = std::move(events); }

    // Whole ones since the song began, by the tempo of the chart. -1 without a chart.
    static int StepAtTime(float time);
    static int BeatAtTime(float time);

protected:
    void OnCreate() override;
    void OnStart() override;
    void OnFrame() override;

private:
    void ReadNotes(Json chart);
    void ReadEvents(Json chart);
    std::vector<NoteEventData*> TakeDue(float time);
};

}  // namespace game
