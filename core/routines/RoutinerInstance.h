#pragma once

#include "core/Game.h"
#include "engine/objects/Component.h"

namespace game {

// Runs one routine to its end, also when the scene changes, and then destroys its own object. StandaloneRoutineRunner
// makes one for each routine.
class RoutinerInstance : public Component {
public:
    Routine ProcessWork(Routine work);

protected:
    void OnCreate() override;

private:
    Routine DestroyWhenComplete(Routine work);
};

}  // namespace game
