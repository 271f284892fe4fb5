#include "battle/events/DataEventHandler.h"

#include <stdexcept>

#include "battle/GameController.h"
#include "battle/events/EventHandler.h"
#include "battle/events/EventScriptReader.h"
#include "engine/base/Format.h"
#include "engine/base/Math.h"
#include "engine/objects/Describe.h"
#include "engine/storage/Json.h"

namespace game {
namespace {

const LevelData* ChartOfPlay() {
    const GameController* play = GameController::THIS.Get();
    return play && play->musicController ? play->musicController->levelData.Get() : nullptr;
}

// What can't be read is left out, and the rest goes on.
template <class Read>
void TryToRead(const std::string& file, Read read) {
    try {
        read();
    } catch (const std::exception& error) {
        Log::Error("An event in {0} can't be read: {1}", file, error.what());
    }
}

float NumberOf(const Json& value) {
    const auto number = ParseNumber<float>(value.Text());
    if (!number) throw std::runtime_error(value.Write() + " is no number");
    return *number;
}

float SecondsOf(const Json& milliseconds) { return NumberOf(milliseconds) / 1000; }

std::string NewTag(const Json& name, const Json& value1, const Json& value2) {
    return name.Text() + "-" + value1.Text() + "-" + value2.Text();
}

}  // namespace

void DataEventHandler::OnCreate() { ins = this; }

void DataEventHandler::OnStart() {
    ExportNoteEventData();
    if (listNoteEventsDataRuntime.empty()) ExportNoteEventDataFromJson();
}

void DataEventHandler::OnFrame() {
    const GameController* play = GameController::THIS.Get();
    if (play && play->isPlaying() && !listNoteEvents.empty()) {
        TriggerEvent(play->musicController->GetCurrentTimePlay());
    }
}

// --- What is due

void DataEventHandler::TriggerEvent(float time) {
    if (!ZRB::EventHandler::ins) return;
    for (const NoteEventData* event : TakeDue(time)) {
        ZRB::EventHandler::ins->HandleEvent(NoteEventKind::DATA_MUSIC_TRIGGER,
                                            {event->id, event->tag, event->mustHitSection});
    }
}

void DataEventHandler::SkipEventToTime(float time) { TakeDue(time); }

std::vector<NoteEventData*> DataEventHandler::TakeDue(float time) {
    const int step = StepAtTime(time), beat = BeatAtTime(time);
    std::vector<NoteEventData*> due;
    for (NoteEventData& event : listNoteEventsDataRuntime) {
        const bool isDue = event.startTime >= 0 ? event.startTime <= time
                           : event.curStep >= 0 ? event.curStep <= step
                                                : event.curBeat >= 0 && event.curBeat <= beat;
        if (!isDue || event.isTrigger) continue;
        event.isTrigger = true;
        due.push_back(&event);
    }
    return due;
}

int DataEventHandler::StepAtTime(float time) { return ChartOfPlay() ? ChartOfPlay()->PartAt(time).StepAt(time) : -1; }
int DataEventHandler::BeatAtTime(float time) { return ChartOfPlay() ? ChartOfPlay()->PartAt(time).BeatAt(time) : -1; }

// --- Where the moments come from

void DataEventHandler::ExportNoteEventData() {
    listNoteEventsDataRuntime.clear();
    for (const ZRB::NoteEventItem& item : listNoteEvents) {
        const auto add = [&](float time, int step, int beat) {
            listNoteEventsDataRuntime.emplace_back(item.noteID, item.noteTag, item.eventName, item.eventData1,
                                                   item.eventData2, item.eventData3, item.mustHitSection, time, step,
                                                   beat);
        };
        for (const float time : item.startTimes) add(time, -1, -1);
        for (const int step : item.curSteps) add(-1, step, -1);
        for (const int beat : item.curBeats) add(-1, -1, beat);
    }
}

void DataEventHandler::ExportNoteEventDataFromJson() {
    if (asset) TryToRead(asset->name, [&] { ReadNotes(Json::ParseObject(asset->text)); });
    if (eventJsonV2) TryToRead(eventJsonV2->name, [&] { ReadEvents(Json::ParseObject(eventJsonV2->text)); });
    if (!eventLua) return;
    for (const auto read : {EventScriptReader::ReadStepEvents, EventScriptReader::ReadBeatEvents}) {
        for (NoteEventData& event : read(eventLua->text)) listNoteEventsDataRuntime.push_back(std::move(event));
    }
}

void DataEventHandler::ReadNotes(Json chart) {
    const auto read = [this](Json& note, bool mustHit) {
        const std::string tag = isConvertEventV1ToV2 ? NewTag(note[2], note[3], note[4]) : ReadNoteTag(note[2]);
        listNoteEventsDataRuntime.emplace_back(Truncate<int>(NumberOf(note[1])), tag, note[2].Text(), note[3].Text(),
                                               note[4].Text(), note[5].Text(), SecondsOf(note[0]), mustHit);
    };
    for (Json& section : chart["song"]["notes"]) {
        TryToRead(asset->name, [&] {
            for (Json& note : section["sectionNotes"]) {
                TryToRead(asset->name, [&] { read(note, section["mustHitSection"].Bool()); });
            }
        });
    }
}

void DataEventHandler::ReadEvents(Json chart) {
    const auto read = [this](Json& event, float time) {
        listNoteEventsDataRuntime.emplace_back(-1, NewTag(event[0], event[1], event[2]), event[0].Text(),
                                               event[1].Text(), event[2].Text(),
                                               event.Size() > 3 ? event[3].Write() : "", time, true);
    };
    for (Json& moment : chart["song"]["events"]) {
        TryToRead(eventJsonV2->name, [&] {
            const float time = SecondsOf(moment[0]);
            for (Json& event : moment[1]) TryToRead(eventJsonV2->name, [&] { read(event, time); });
        });
    }
}

DESCRIBE(DataEventHandler, BASE(Component) FIELDS(listNoteEvents, asset, isConvertEventV1ToV2, eventJsonV2, eventLua,
                                                  isShakePostion, isShakeRotation, isShakeScale) HANDLERS(SetData))

}  // namespace game
