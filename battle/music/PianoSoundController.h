#pragma once

#include <vector>

#include "battle/charts/BoxBaseData.h"
#include "battle/music/PianoVoice.h"
#include "core/SingletonComponent.h"

namespace game {

class Character;

// Plays single notes: with the voice of a character, or with an instrument.
class PianoSoundController : public SingletonComponent<PianoSoundController> {
public:
    static constexpr int START_INDEX_NOTE = 21, END_INDEX_NOTE = 108;  // the keys of a piano
    static inline const std::vector<int> defaultInstOffsets = {60, 62, 64, 66};

    Shared<AudioClip> Instrument1;
    std::vector<Shared<AudioClip>> customInstruments;  // by lane, in place of that one; outlives the scene
    std::vector<int> InstOffsets = {48, 50, 52, 54};   // by lane: the key that sounds as recorded
    std::vector<Shared<AudioClip>> listPianoNotes;     // one for each key of the piano
    int baseNote = 60;
    float minLength = 0.2f;  // seconds of a sung note without length, and until any note has faded out

    void Init();  // for a new scene, so that its first notes create nothing
    void PlaySound(const BoxBaseData& note, const Character* singer, int lane);  // sung if the character has a voice
    void PlaySoundFont(const BoxBaseData& note, const Character& singer);
    void playSound(int key, float length, float volume);  // on the piano
    void StopSound();
    void SetInstOffsets(const std::vector<int>& offsets);  // four; with any other number, the usual ones

private:
    PianoVoice& TakeVoice();
    PianoVoice& MakeVoice();

    ObjectCache soundPool;
};

}  // namespace game
