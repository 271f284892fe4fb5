#pragma once

#include <string>
#include <vector>

#include "core/Game.h"
#include "engine/draw/Particles.h"
#include "ui/DoTrigger.h"

namespace game {

// The splash where a note was hit: on the root of its template.
class TouchEffect : public Component {
public:
    std::string id = "default";  // effects of one id share their copies
    float time = 1;              // seconds until it can be used again
    Ref<Particles> particle;
    std::vector<Color> colorLane;             // of the particles
    std::vector<Ref<DoTrigger>> listTrigger;  // one for each lane; or eight, of which one of two is drawn by lot

    void Play(int lane);
    void SetColorId(int lane);
    void SetEffectDirection(bool flipped);

private:
    static constexpr int laneCount = 4;
};

}  // namespace game
