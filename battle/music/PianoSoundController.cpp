#include "battle/music/PianoSoundController.h"

#include <cmath>

#include "battle/characters/Character.h"
#include "battle/music/SoundFontData.h"
#include "engine/base/Log.h"
#include "engine/objects/Describe.h"
#include "engine/sound/LoopedClip.h"

namespace game {
namespace {

constexpr int lanes = 4;
constexpr int octave = 12;

float PitchOf(int semitones) { return std::exp2(static_cast<float>(semitones) / octave); }

}  // namespace

void PianoSoundController::Init() {
    soundPool.destroyAll();
    for (int i = 0; i < 4; ++i) soundPool.backToCache(MakeVoice().object());
}

void PianoSoundController::PlaySound(const BoxBaseData& note, const Character* singer, int lane) {
    if (singer && singer->IsVoiceEnabled()) return PlaySoundFont(note, *singer);
    const auto place = static_cast<std::size_t>(lane & (lanes - 1));
    const bool isCustom = place < customInstruments.size() && customInstruments[place];
    TakeVoice().Play({.clip = isCustom ? customInstruments[place] : Instrument1,
                      .pitch = PitchOf(note.midi - InstOffsets[place]),
                      .length = note.length,
                      .fadeTime = minLength});
}

void PianoSoundController::PlaySoundFont(const BoxBaseData& note, const Character& singer) {
    const auto& font = singer.SoundFontData;
    const int key = note.midi + (font ? font->offsetKey : 0);
    const SFZItem* item = font ? font->FindItem(key) : nullptr;
    if (!item) return;
    int semitones = key - item->CenterKey();  // at most an octave away: farther ones are folded back
    while (semitones > octave) semitones -= octave;
    while (semitones < -octave) semitones += octave;
    const float pitch = PitchOf(semitones);
    const float length = note.length > 0.01f ? note.length : minLength;
    TakeVoice().Play({.clip = item->sound,
                      .pitch = pitch,
                      .length = length,
                      .fadeTime = minLength,
                      .loop = std::dynamic_pointer_cast<LoopedClip>(item->sound) != nullptr});
}

void PianoSoundController::playSound(int key, float length, float volume) {
    PianoVoice::Note note{.clip = Instrument1, .volume = volume, .length = length, .fadeTime = minLength};
    if (key < START_INDEX_NOTE || key > END_INDEX_NOTE) {
        Log::Warning("PLAY UNWANT NOTE ID {0}", key);
        note.pitch = PitchOf(key - baseNote - 45);
    } else if (const auto index = static_cast<std::size_t>(key - START_INDEX_NOTE); index < listPianoNotes.size()) {
        note.clip = listPianoNotes[index];
    }
    TakeVoice().Play(note);
}

void PianoSoundController::StopSound() {
    const auto sounding = soundPool.usingObjects;  // which gets shorter meanwhile
    for (const Ref<Object>& voice : sounding) {
        if (voice) voice->Get<PianoVoice>()->Stop();
    }
}

void PianoSoundController::SetInstOffsets(const std::vector<int>& offsets) {
    InstOffsets = offsets.size() == lanes ? offsets : defaultInstOffsets;
}

PianoVoice& PianoSoundController::TakeVoice() {
    Object* idle = soundPool.getInCache();
    return idle ? *idle->Get<PianoVoice>() : MakeVoice();
}

// It stands at the root of the scene, and goes with it.
PianoVoice& PianoSoundController::MakeVoice() {
    auto& voice = Object::Create("PianoVoice").Add<PianoVoice>();
    voice.pool = soundPool;
    soundPool.addToUsing(voice.object());
    return voice;
}

DESCRIBE(PianoSoundController, BASE(Component) FIELDS(Instrument1, listPianoNotes, baseNote))

}  // namespace game
