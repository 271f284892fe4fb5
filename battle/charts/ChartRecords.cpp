#include "battle/charts/ChartRecords.h"

#include "engine/objects/Describe.h"

namespace game {

DESCRIBE(Note, FIELDS(sectionBeats, typeOfSection, mustHitSection, gfSection, altAnim, changeBPM, bpm))
DESCRIBE(Level, FIELDS(player1, player2, player3, player4, gf, gfVersion, notes, song, bpm, speed, needsVoices, stage,
                       arrowSkin, splashSkin, validScore))
DESCRIBE(LevelSong, FIELDS(song))

}  // namespace game
