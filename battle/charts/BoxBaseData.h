#pragma once

#include <string>

#include "core/Game.h"
#include "engine/objects/Asset.h"

namespace game {

struct NoteMappingItem;

// A note of a chart.
struct BoxBaseData {
    int note_id = 0;              // its lane, 0 to 3 and 4 to 7; -1 for none
    bool mustHitSection = false;  // of the player's side
    bool gfSection = false;       // sung by the girlfriend
    std::string note_tag;         // of special notes
    float length = 0;             // seconds; 0 for a short one
    float start_time = 0;         // seconds of the music
    int bpm = -1;                 // the tempo that begins here, if any
    int midi = 0;                 // its pitch as a MIDI key; 60 is the middle C

    // Written while it is prepared and played.
    bool isGenerate = false;                    // handed out already
    bool isSkip = false;                        // not to be played
    bool isMapped = false;                      // a mapping has changed it, or a played note has this voice
    bool isBfVoice = false, isOpVoice = false;  // who sings it
    Shared<const NoteMappingItem> mappingItem;  // the mapping that has changed it
    int offsetSortingOrder = 0;                 // added to its drawing order, above those that it overlaps

    bool IsLongNote() const { return length > 0; }
    float end_time() const { return start_time + length; }
};

}  // namespace game
