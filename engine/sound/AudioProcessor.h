#pragma once

#include <span>
#include <vector>

#include "engine/objects/Component.h"
#include "engine/objects/Event.h"
#include "engine/sound/AudioSource.h"
#include "engine/sound/Spectrum.h"

namespace engine {

// Raises events with the beats and the loudness of a playing source, for things that move with the music.
class AudioProcessor : public Component {
public:
    Ref<AudioSource> source;  // none: the first on its object or below
    int bands = 12;

    Event<> onBeat;
    Event<std::span<const float>> onSpectrum;  // every frame: how loud each band is to the ear, from low to high.
                                               // 0 is silence, 1 as loud as music gets.

protected:
    void OnCreate() override;
    void OnFrame() override;

private:
    void RaiseBands(std::span<const float> spectrum, int sampleRate);

    Spectrum spectrum_;
    OnsetDetector detector_;
    std::int64_t next_ = -OnsetDetector::step;  // the sample of the clip that the detector needs next
    std::vector<float> loudness_;
};

}  // namespace engine
