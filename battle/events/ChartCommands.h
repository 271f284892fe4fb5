#pragma once

#include "battle/events/NoteEvents.h"

namespace game {

class GameController;

// Does in a play what an event of its chart asks for, such as a zoom, a line of text or another singer.
void ObeyChart(ZRB::NoteEventItem& item, GameController& play);

}  // namespace game
