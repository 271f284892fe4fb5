#include "tests/battle/Play.h"

#include "battle/events/NoteEvents.h"
#include "engine/objects/Describe.h"

using namespace game;

void Play::HandleEvent(ZRB::NoteEventItem& item) { events.push_back(item.eventName); }

DESCRIBE(Play, BASE(Component))
