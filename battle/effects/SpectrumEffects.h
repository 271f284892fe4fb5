#pragma once

#include <span>
#include <vector>

#include "core/Game.h"
#include "engine/objects/Object.h"

namespace game {

// Bars that rise and fall with the music, from the bass to the treble. They hear the first AudioProcessor of the scene.
class SpectrumEffects : public Component {
public:
    std::vector<Ref<Object>> cubeList;
    float height = 0;  // the scale of a bar whose tones are as loud as can be
    float width = 0;   // of all bars, as a scale

protected:
    void OnStart() override;

private:
    void OnBeat();
    void OnSpectrum(std::span<const float> bands);
};

}  // namespace game
