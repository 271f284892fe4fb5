#pragma once

#include <string>
#include <vector>

#include "core/Game.h"
#include "engine/objects/Event.h"

namespace game {

enum class NoteEventKind { GENERATE_NOTE = 0, TOUCHED_NOTE = 1, DATA_MUSIC_TRIGGER = 2, MISS_NOTE = 3, NONE = 4 };

enum class NoteTriggerType {
    None = 0,
    Add_Camera_Zoom = 1,
    Play_Animation = 2,
    Change_Character = 3,
    Lyric = 4,
    Screen_Shake = 5,
    Change_Scroll_Speed = 6,
    Add_Map_Zoom = 7,
    Set_Cam_Zoom = 8
};

// A moment at which an event of a chart is due.
struct NoteEventData {
    int id = 0;
    std::string tag, eventName;
    std::string eventData1, eventData2, eventData3;
    float startTime = 0;  // seconds; -1 when a step or beat is given
    bool mustHitSection = false;
    int curStep = -1, curBeat = -1;
    bool isTrigger = false;  // it is over
};

namespace ZRB {

// What a stage does when something happens to a note.
struct EventItem {
    std::string name;
    NoteEventKind eventType = NoteEventKind::GENERATE_NOTE;
    Event<> onTrigger;
    float delayTime = 0;
};

struct NoteEventItem : EventItem {
    int noteID = 0;
    std::string noteTag;
    std::string eventName;
    std::string eventData1, eventData2, eventData3;
    std::string mappingEventData1, mappingEventData2, mappingEventData3;
    bool mustHitSection = false;
    NoteTriggerType triggerType = NoteTriggerType::None;
    bool ignoreGenerateNote = false;
    std::vector<float> startTimes;
    std::vector<int> curSteps, curBeats;

    NoteEventItem() = default;
    NoteEventItem(int id, std::string tag, std::string name, std::string data1, std::string data2, std::string data3,
                  bool mustHit, float startTime, NoteEventKind kind, int step, int beat);
    void AddStartTime(float time);
    void AddCurStep(int step);
    void AddCurBeat(int beat);
};

}  // namespace ZRB
}  // namespace game
