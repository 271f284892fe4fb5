#include "battle/effects/SpectrumEffects.h"

#include <algorithm>

#include "core/DevLog.h"
#include "engine/objects/Describe.h"
#include "engine/scenes/Scenes.h"
#include "engine/sound/AudioProcessor.h"

namespace game {

void SpectrumEffects::OnStart() {
    auto processor = Scenes::Find<AudioProcessor>();
    if (!processor) return;
    processor->onBeat.Add(*this, &SpectrumEffects::OnBeat);
    processor->onSpectrum.Add(*this, &SpectrumEffects::OnSpectrum);
}

void SpectrumEffects::OnBeat() { DevLog::Log("Beat!!!"); }

void SpectrumEffects::OnSpectrum(std::span<const float> bands) {
    for (std::size_t i = 0; i < std::min(cubeList.size(), bands.size()); ++i) {
        if (!cubeList[i]) continue;
        const float now = cubeList[i]->scale.y;
        cubeList[i]->scale = {width, Lerp(now, bands[i] * height, 0.2f), width};
    }
}

DESCRIBE(SpectrumEffects, BASE(Component) FIELDS(cubeList, height, width))

}  // namespace game
