#include "battle/events/EventHandler.h"

#include <algorithm>

#include "battle/GameController.h"
#include "battle/events/ChartCommands.h"
#include "core/routines/DelayedAction.h"
#include "engine/base/Log.h"
#include "engine/objects/Describe.h"

namespace game::ZRB {

void EventHandler::OnCreate() { ins = this; }

void EventHandler::AppendNoteEventListener(const std::vector<NoteEventItem>& items) {
    noteEvents.insert(noteEvents.end(), items.begin(), items.end());
}

bool EventHandler::HandleEvent(NoteEventKind kind, const NoteInfo& note) {
    NoteEventItem* item = GetEvent(kind, note);
    if (!item) return false;
    const Action fire = [kind, item] {
        if (kind == NoteEventKind::DATA_MUSIC_TRIGGER) {
            if (GameController::THIS) ObeyChart(*item, *GameController::THIS);
        } else {
            item->onTrigger.Raise();
        }
    };
    if (item->delayTime > 0) {
        StartRoutine(DelayedAction::Run(item->delayTime, fire));
    } else {
        fire();
    }
    return kind != NoteEventKind::GENERATE_NOTE || item->ignoreGenerateNote;
}

NoteEventItem* EventHandler::GetEvent(NoteEventKind kind, const NoteInfo& note) {
    if (kind == NoteEventKind::NONE) return nullptr;
    const auto found = std::ranges::find_if(noteEvents, [&](const NoteEventItem& item) {
        return item.eventType == kind && (item.noteID == ID_FOR_ALL_NOTE || item.noteID == note.note_id) &&
               item.noteTag == note.note_tag && item.mustHitSection == note.mustHitSection;
    });
    return found == noteEvents.end() ? nullptr : &*found;
}

void EventHandler::ResetNoteEvents() {
    for (NoteEventItem& item : noteEvents) {
        if (item.eventType != NoteEventKind::TOUCHED_NOTE && item.eventType != NoteEventKind::MISS_NOTE) continue;
        item.eventType = NoteEventKind::NONE;
        item.ignoreGenerateNote = true;
    }
}

void EventHandler::SampleEvent() { Log::Info("Trigger Sample Event"); }

}  // namespace game::ZRB

namespace game {

DESCRIBE(ZRB::EventHandler, BASE(Component) HANDLERS(SampleEvent))

}  // namespace game
