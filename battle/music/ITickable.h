#pragma once

#include "core/Game.h"

namespace game {

// Moves with the beat: see BPMTick.
class ITickable {
public:
    virtual ~ITickable() = default;
    virtual void Tick(int bpm) = 0;
};

}  // namespace game
