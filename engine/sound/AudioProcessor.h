#pragma once

#include <span>
#include <vector>

#include "engine/objects/Component.h"
#include "engine/objects/Event.h"
#include "engine/sound/AudioSource.h"
#include "engine/sound/Spectrum.h"

namespace engine {

// Listens to a playing source and tells what it hears, for what moves with the music.
class AudioProcessor : public Component {
public:
    Ref<AudioSource> source;  // none: the one on the same object
    int bands = 12;

    Event<> onBeat;
    Event<std::span<const float>> onSpectrum;  // every frame: how loud each band is, from low to high and up to 1

protected:
    void OnCreate() override;
    void OnFrame() override;

private:
    void TellBands(std::span<const float> spectrum);

    Spectrum spectrum_;
    OnsetDetector detector_;
    std::int64_t next_ = -OnsetDetector::step;  // sample of the clip to listen to
    std::vector<float> loudness_;
};

}  // namespace engine
