#pragma once

#include "core/Game.h"

namespace game {

// A character on a stage, as its notes see it. Directions are lanes: 0 to 3, and 4 to 7 for their second poses.
class ISinger {
public:
    virtual ~ISinger() = default;
    virtual void Sing(int direction) = 0;
    virtual void SingLongStart(int direction) = 0;
    virtual void SingLongEnd(int direction) = 0;
    virtual void MissNote(int direction) = 0;
};

}  // namespace game
