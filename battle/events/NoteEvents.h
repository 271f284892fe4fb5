#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "core/Game.h"
#include "engine/objects/Event.h"

namespace game {

// What can happen to a note. An event of a chart that has fallen due is reported like one, too.
enum class NoteEventKind { GENERATE_NOTE = 0, TOUCHED_NOTE = 1, DATA_MUSIC_TRIGGER = 2, MISS_NOTE = 3, NONE = 4 };

// What events are told about a note.
struct NoteInfo {
    int note_id;
    std::string_view note_tag;
    bool mustHitSection;  // of the player's side
};

// What ObeyChart does in the play for an event of a chart.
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
    int id;
    std::string tag, eventName;
    std::string eventData1, eventData2, eventData3;
    float startTime;  // seconds; -1 when a step or beat is given
    bool mustHitSection;
    int curStep, curBeat;    // -1 for none
    bool isTrigger = false;  // it has fired, or was skipped

    NoteEventData(int id, std::string tag, std::string event, std::string data1, std::string data2, std::string data3,
                  bool mustHit, float startTime, int step, int beat);
    NoteEventData(int id, std::string tag, std::string event, std::string data1, std::string data2, std::string data3,
                  float startTime, bool mustHit);
};

namespace ZRB {

// What a stage does when something happens.
struct EventItem {
    std::string name;
    NoteEventKind eventType = NoteEventKind::GENERATE_NOTE;
    Event<> onTrigger;
    float delayTime = 0;  // seconds
};

// The same for the notes of one id, tag and side:
//
//     <item eventType="TOUCHED_NOTE" noteID="3" noteTag="fire" mustHitSection="true" onTrigger="Flames/Play"/>
//
// An event of a chart can be due at several moments, and says what is to be done:
//
//     <item noteTag="intro" startTimes="4.5, 9" triggerType="Lyric" mappingEventData2="Ready?"/>
//
// With a triggerType, eventType="DATA_MUSIC_TRIGGER" noteID="-1" mustHitSection="true" are the defaults: charts and
// scripts tell of their events so. Only those among the notes of an old chart can have another id and side.
struct NoteEventItem : EventItem {
    int noteID = 0;  // or EventHandler::ID_FOR_ALL_NOTE
    std::string noteTag;
    std::string eventName;
    std::string eventData1, eventData2, eventData3;
    std::string mappingEventData1, mappingEventData2, mappingEventData3;  // what the triggerType needs
    bool mustHitSection = false;                                          // of the player's side
    NoteTriggerType triggerType = NoteTriggerType::None;
    bool ignoreGenerateNote = false;      // the note is not created
    std::vector<float> startTimes;        // seconds
    std::vector<int> curSteps, curBeats;  // counted from 1

    NoteEventItem() = default;
    NoteEventItem(int id, std::string tag, std::string event, std::string data1, std::string data2, std::string data3,
                  bool mustHit, float startTime, NoteEventKind kind, int step, int beat);  // the event names its type

    void PrepareFor(std::string_view attribute);  // sets the defaults that come with a triggerType

    // Keep the moments in order, each once. One before the start is none.
    void AddStartTime(float time);
    void AddCurStep(int step);
    void AddCurBeat(int beat);
};

}  // namespace ZRB
}  // namespace game
