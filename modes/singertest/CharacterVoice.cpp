#include "modes/singertest/CharacterVoice.h"

#include <array>

#include "battle/music/PianoSoundController.h"

namespace game {

void SingNextTone(const CharacterData& character) {
    constexpr std::array tune = {66, 69, 74, 71, 69, 74, 78, 74};  // fits the menu music
    static std::size_t next = 0;
    auto& piano = PianoSoundController::Instance();
    piano.customInstruments = character.voices;
    piano.SetInstOffsets(character.commonInstOffsets);
    BoxBaseData tone;
    tone.midi = tune[next++ % tune.size()];
    tone.length = 0.5f;
    piano.PlaySound(tone, nullptr, 0);
}

}  // namespace game
