/*
 * Builds the moments of chart events and the items that react to them. NoteEventData just stores
 * what it is given, while NoteEventItem also derives its trigger type from the event's name and
 * keeps its moments in sorted lists. The Add methods filter out values that stand for no moment,
 * so a constructor can pass its arguments on unchecked.
 */
#include "battle/events/NoteEvents.h"

#include <algorithm>

#include "engine/objects/Describe.h"

namespace game {
namespace {

template <class T>
void InsertInOrder(std::vector<T>& list, T value) {
    // The list must be sorted already. An equal value can then only stand at the place found:
    // adding 9 to {4.5, 9} changes nothing, adding 6 gives {4.5, 6, 9}.
    const auto place = std::ranges::lower_bound(list, value);
    if (place == list.end() || *place != value) list.insert(place, value);
}

NoteTriggerType TriggerTypeOf(std::string eventName) {
    // Enum names cannot hold blanks, so "Screen Shake" is looked up as "Screen_Shake". A name that
    // is no member ends as None.
    std::ranges::replace(eventName, ' ', '_');
    return ParseEnum<NoteTriggerType>(eventName).value_or(NoteTriggerType::None);
}

}  // namespace

NoteEventData::NoteEventData(int id, std::string tag, std::string event, std::string data1, std::string data2,
                             std::string data3, bool mustHit, float startTime, int step, int beat)
    : id(id),
      tag(std::move(tag)),
      eventName(std::move(event)),
      eventData1(std::move(data1)),
      eventData2(std::move(data2)),
      eventData3(std::move(data3)),
      startTime(startTime),
      mustHitSection(mustHit),
      curStep(step),
      curBeat(beat) {}

// Time and side stand in the other order here than above, and float and bool convert into each
// other silently, so check the order when changing a call.
NoteEventData::NoteEventData(int id, std::string tag, std::string event, std::string data1, std::string data2,
                             std::string data3, float startTime, bool mustHit)
    : NoteEventData(id, std::move(tag), std::move(event), std::move(data1), std::move(data2), std::move(data3), mustHit,
                    startTime, -1, -1) {}

namespace ZRB {

// The base is built first and copies event before eventName takes it over. The mapping data and
// triggerType read the members, not the emptied parameters, so those members must stay declared
// ahead of them.
NoteEventItem::NoteEventItem(int id, std::string tag, std::string event, std::string data1, std::string data2,
                             std::string data3, bool mustHit, float startTime, NoteEventKind kind, int step, int beat)
    : EventItem{.name = event, .eventType = kind},
      noteID(id),
      noteTag(std::move(tag)),
      eventName(std::move(event)),
      eventData1(std::move(data1)),
      eventData2(std::move(data2)),
      eventData3(std::move(data3)),
      mappingEventData1(eventData1),
      mappingEventData2(eventData2),
      mappingEventData3(eventData3),
      mustHitSection(mustHit),
      triggerType(TriggerTypeOf(eventName)) {
    AddStartTime(startTime);
    AddCurStep(step);
    AddCurBeat(beat);
}

// This overwrites, so it has to run before the item's own type, id and side are set; an id of 3
// set earlier would become -1.
void NoteEventItem::PrepareFor(std::string_view attribute) {
    if (attribute != "triggerType") return;
    eventType = NoteEventKind::DATA_MUSIC_TRIGGER;
    noteID = -1;
    mustHitSection = true;
}

void NoteEventItem::AddStartTime(float time) {
    // Time 0 is a real moment, the start, unlike step or beat 0, as those count from 1.
    if (time >= 0) InsertInOrder(startTimes, time);
}

void NoteEventItem::AddCurStep(int step) {
    if (step > 0) InsertInOrder(curSteps, step);
}

void NoteEventItem::AddCurBeat(int beat) {
    if (beat > 0) InsertInOrder(curBeats, beat);
}

}  // namespace ZRB

DESCRIBE_ENUM(NoteEventKind, MEMBERS(GENERATE_NOTE, TOUCHED_NOTE, DATA_MUSIC_TRIGGER, MISS_NOTE, NONE))
DESCRIBE_ENUM(NoteTriggerType, MEMBERS(None, Add_Camera_Zoom, Play_Animation, Change_Character, Lyric, Screen_Shake,
                                       Change_Scroll_Speed, Add_Map_Zoom, Set_Cam_Zoom))
DESCRIBE(ZRB::EventItem, FIELDS(name, eventType, onTrigger, delayTime))
DESCRIBE(ZRB::NoteEventItem,
         BASE(ZRB::EventItem) FIELDS(noteID, noteTag, eventName, eventData1, eventData2, eventData3, mappingEventData1,
                                     mappingEventData2, mappingEventData3, mustHitSection, triggerType,
                                     ignoreGenerateNote, startTimes, curSteps, curBeats))

}  // namespace game
