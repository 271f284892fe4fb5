#pragma once

#include <vector>

#include "core/Game.h"
#include "engine/sound/AudioClip.h"
#include "engine/storage/Resources.h"

namespace game {

class LevelData;

// A sample of a sound font, with the names of an SFZ region. Its places are numbers of samples in the whole clip.
struct SFZItem {
    int key = -1;              // the only key that it is for; -1 when it is for a range
    int lokey = 0, hikey = 0;  // the range,
    int pitch_keycenter = 0;   // and the key in it that sounds as recorded
    int offset = 0, end = 0;   // where it begins and ends
    int loop_start = 0;        // what long notes repeat
    int loop_end = 0;          // 0: to its end

    Shared<AudioClip> sound;  // cut out of the clip; a LoopedClip if it can go on

    int CenterKey() const { return key != -1 ? key : pitch_keycenter; }
};

// The voice of a character: a clip with many samples behind each other, and a list that tells which keys they are for.
class SoundFontData {
public:
    std::vector<SFZItem> Items;  // by their keys; none when the list is broken
    int averageKey = 0;
    int offsetKey = 0;  // whole octaves that bring a song into the range of this voice

    // The list is a JSON array of regions. `sampleRate` is the one that its places are counted in.
    SoundFontData(const AudioClip& clip, const TextAsset& regions, int sampleRate);
    void AlignToLevel(const LevelData& voices);
    const SFZItem* FindItem(int key) const;  // the closest; null without any
};

}  // namespace game
