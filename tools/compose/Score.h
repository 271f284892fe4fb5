#pragma once

#include <map>
#include <string>
#include <vector>

namespace compose {

inline constexpr double beatsPerBar = 4;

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
    float pan = 0;      // -1 left, 1 right
    float width = 0;    // up to 1: two players, that far to both sides
    float echo = 0;     // how much of it is repeated
    float room = 0.1f;  // how much is thrown back by the walls
    std::vector<Note> notes;
};

// A song as text. Settings first, then sections with one line a track, then the order in which they are played:
//
//     tempo 118
//     swing 0.56                      the second of two sixteenths comes later; 0.5 is straight
//     loudness -16                    in LUFS, which is the default
//     track lead girl volume=0.8 pan=-0.2 echo=0.3
//     track kick kick                 a name and an instrument; an unknown one brings the list of all
//     duel him her                    the tracks of the opponent and the player: what they sing becomes arrows, too
//
//     [verse]
//     kick  x...x...x...x...          drums: 16 steps to a bar, X is stronger, o softer
//     lead  e5 - d5 c5  a4 - - .      others: 8 steps to a bar, - goes on, . is silent, (c5 d5) share one step
//     pad   Am - - - - - - -          chords by their names
//
//     play verse verse                or loop, for music that starts again
//
// A section is as long as its longest line; shorter ones start again. Blanks only please the eye, and | makes sure that
// a bar ends there.
struct Score {
    double tempo = 120;
    double swing = 0.5;
    float loudness = -16;
    double beats = 0;    // the whole length
    bool loops = false;  // without a seam
    std::map<std::string, Track> tracks;
    std::string opponent, player;  // the tracks that sing a duel; empty in any other music

    bool IsDuel() const { return !player.empty(); }
    bool IsSung(const std::string& track) const { return IsDuel() && (track == opponent || track == player); }
    double SecondsAt(double beat) const;

    static Score Read(const std::string& file);  // throws "file:line: …"
};

}  // namespace compose
