#pragma once

#include <map>
#include <string>
#include <vector>

namespace compose {

// A note, a chord or a drum stroke.
struct Note {
    double beat = 0;        // from the start of the song
    double length = 1;      // in beats
    std::vector<int> keys;  // as on a piano: 60 is the middle C; empty for drums
    float strength = 1;
};

struct Track {
    std::string instrument;
    float volume = 1;
    float pan = 0;   // -1 left, 1 right
    float echo = 0;  // how much of it goes into the echo and the room
    float room = 0.1f;
    std::vector<Note> notes;
};

// A song as text. Settings first, then sections with one line a track, then the order in which they are played:
//
//     tempo 118
//     track lead voice volume=0.8 pan=-0.2 echo=0.3
//     track kick kick
//
//     [verse]
//     kick  x...x...x...x...          drums: 16 steps to a bar, X is stronger, o softer
//     lead  e5 - d5 c5  a4 - - .      others: 8 steps to a bar, - goes on, . is silent, (c5 d5) share one step
//     pad   Am - - - - - - -          chords by their names
//
//     play verse verse
//
// A line shorter than its section starts again; | and blanks only please the eye.
struct Score {
    double tempo = 120;
    double beats = 0;  // the whole length
    std::map<std::string, Track> tracks;

    static Score Read(const std::string& file);  // throws "file:line: …"
};

}  // namespace compose
