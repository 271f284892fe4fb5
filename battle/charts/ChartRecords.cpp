#include "battle/charts/ChartRecords.h"

#include <cmath>

#include "engine/objects/Describe.h"

namespace game {
namespace {

// Whole steps or beats, of which a minute has `fromBpm` times 4 or 1. Not with doubles: many times on a beat are a
// little early as floats, and would lose one.
int Count(int countAtStart, const BPMInfo& part, float time, float secondsAtTempo1) {
    const float length = (time - part.startTime) * static_cast<float>(part.fromBpm);
    return Truncate<int>(countAtStart + static_cast<double>(std::trunc(length / secondsAtTempo1)));
}

}  // namespace

int BPMInfo::StepAt(float time) const { return Count(curStepAtStartTime, *this, time, 15); }
int BPMInfo::BeatAt(float time) const { return Count(curBeatAtStartTime, *this, time, 60); }

BPMInfo BPMInfo::Next(float end, int to) const {
    BPMInfo next(endTime, end, toBpm, to);
    next.curStepAtStartTime = StepAt(endTime);
    next.curBeatAtStartTime = BeatAt(endTime);
    return next;
}

DESCRIBE(Note, FIELDS(sectionBeats, typeOfSection, mustHitSection, gfSection, altAnim, changeBPM, bpm))
DESCRIBE(Level, FIELDS(player1, player2, player3, player4, gf, gfVersion, notes, song, bpm, speed, needsVoices, stage,
                       arrowSkin, splashSkin, validScore))
DESCRIBE(LevelSong, FIELDS(song))

}  // namespace game
