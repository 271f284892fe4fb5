#pragma once

#include <deque>
#include <vector>

#include "battle/events/NoteEvents.h"
#include "core/Game.h"
#include "engine/objects/Component.h"

namespace game::ZRB {

// Looks up what the stage does when something happens to a note, or when an event of its chart is due.
class EventHandler : public Component {
public:
    static inline Ref<EventHandler> ins;  // some modes set it to none in the middle of a play
    static constexpr int ID_FOR_ALL_NOTE = -2;

    std::deque<NoteEventItem> noteEvents;  // only grows: items that wait for their delay stay in place

    void AppendNoteEventListener(const std::vector<NoteEventItem>& items);

    // Something has happened to a note. Fires the first item that fits, and tells whether it takes the place of what
    // usually happens then, also when it fires later.
    bool HandleEvent(NoteEventKind kind, const NoteInfo& note);
    NoteEventItem* GetEvent(NoteEventKind kind, const NoteInfo& note);
    void ResetNoteEvents();  // nothing happens any more when notes are hit or missed

    void SampleEvent();  // writes a log line, to try an item

protected:
    void OnCreate() override;
};

}  // namespace game::ZRB
