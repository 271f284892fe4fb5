#pragma once

#include <span>
#include <vector>

#include "engine/objects/Event.h"
#include "engine/sound/AudioSource.h"
#include "engine/sound/Spectrum.h"

namespace engine {

// Hears what an AudioSource plays, when the player does: for lights and things that move with the music.
class SoundAnalyzer : public Component {
public:
    Ref<AudioSource> source;  // without one, the first on its object or below
    int bandCount = 12;       // from the deepest bass to the highest treble

    Event<> onBeat;  // where a beat, a note or a word begins
    Event<std::span<const float>>
        onSpectrum;  // how loud each band is, about 90 times a second: 0 is silence, 1 the most

protected:
    void OnFrame() override;

private:
    void HearStep();

    std::int64_t next_ = -1;  // the sample to go on with; -1 before it has heard any
    Spectrum spectrum_;
    OnsetDetector onsets_;
    std::vector<float> bands_;
};

}  // namespace engine
