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
    Ref<AudioSource> source;  // none: the one on the same object
    int bands = 12;

    Event<> onBeat;
    Event<std::span<const float>> onSpectrum;  // every frame: the loudness of each band, 0 to 1, from low to high

protected:
    void OnCreate() override;
    void OnFrame() override;

private:
    void RaiseBands(std::span<const float> spectrum);

    Spectrum spectrum_;
    OnsetDetector detector_;
    std::int64_t next_ = -OnsetDetector::step;  // the sample of the clip that the detector needs next
    std::vector<float> loudness_;
};

}  // namespace engine
