#pragma once

#include "core/SingletonComponent.h"

namespace game {

// Runs what has to happen later, whatever becomes of the scene that wants it.
class RoutineFunction : public SingletonComponent<RoutineFunction> {
public:
    void PlayAfterTime(float seconds, Action action);  // of game time
};

}  // namespace game
