#pragma once

#include <vector>

#include "battle/events/NoteEvents.h"
#include "core/Game.h"
#include "engine/objects/Component.h"
#include "engine/storage/Json.h"

namespace game::ZRB {

// Looks up what the stage does when something happens to a note.
class EventHandler : public Component {
public:
    static inline Ref<EventHandler> ins;
    static constexpr int ID_FOR_ALL_NOTE = -2;

    std::vector<Shared<NoteEventItem>> noteEvents;

    bool HandleEvent(NoteEventKind kind, Json payload);  // whether the stage takes it over
    NoteEventItem* GetEvent(NoteEventKind kind, Json& payload) const;
    void HandleEvent(NoteEventItem& item);
    void AppendNoteEventListener(const std::vector<NoteEventItem>& items);
    void SampleEvent();

protected:
    void OnCreate() override;
};

}  // namespace game::ZRB
