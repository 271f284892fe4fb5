#pragma once

#include "battle/GameController.h"

// Hits every note on the line.
inline void HitDueNotes(game::GameController& play) {
    play.notes.ForEach([](game::BoxBase& note) {
        if (!note.isOpponent && note.isTriggerPerfect && !note.isTouched) note.touchedBox();
    });
}
