#pragma once

#include <string>
#include <vector>

#include "core/Game.h"

namespace game {

// The records of a chart that is written in sections. Members of its JSON text have the names of the fields.

struct Note {  // one section
    int sectionBeats = 0;
    int typeOfSection = 0;
    bool mustHitSection = false;  // the notes are the player's
    bool gfSection = false;       // the girlfriend sings the lanes 0 to 3
    bool altAnim = false;
    bool changeBPM = false;  // to `bpm`
    int bpm = 0;
};

struct Level {
    std::string player1, player2, player3, player4;
    std::string gf, gfVersion;  // newer charts have the second
    std::vector<Note> notes;
    std::string song;
    float bpm = 0;
    float speed = 0;  // 1 is the usual one
    std::string needsVoices, stage, arrowSkin, splashSkin, validScore;
};

struct LevelSong {
    Level song;
};

// A part of a song in which the tempo stays the same.
struct BPMInfo {
    float startTime = 0, endTime = 0;  // seconds
    int fromBpm = 0;
    int toBpm = 0;                                       // from the end on
    int curStepAtStartTime = 0, curBeatAtStartTime = 0;  // since the song began; a beat has 4 steps

    BPMInfo(float start, float end, int from, int to) : startTime(start), endTime(end), fromBpm(from), toBpm(to) {}

    int StepAt(float time) const;  // whole ones, as if the part went on until then
    int BeatAt(float time) const;
    BPMInfo Next(float end, int to) const;
};

}  // namespace game
