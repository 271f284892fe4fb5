#pragma once

#include <vector>

#include "battle/events/NoteEvents.h"
#include "engine/objects/Component.h"

namespace game {

// The events of a song that are due at times, on the stage or below it. So far only what the play asks of it.
class DataEventHandler : public Component {
public:
    static inline Ref<DataEventHandler> ins;

    std::vector<ZRB::NoteEventItem> listNoteEvents;
    bool isShakePostion = true;  // what Screen_Shake moves
    bool isShakeRotation = false;
    bool isShakeScale = false;

    virtual void TriggerEvent(float time) = 0;  // all up to that second of the music, each once
};

}  // namespace game
