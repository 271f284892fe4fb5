#pragma once

#include <functional>

namespace engine {}

// The game's own code. It stands on the engine's names as if they were its own.
namespace game {

using namespace engine;

using Action = std::function<void()>;  // may be empty: what a caller wants to happen, if anything

}  // namespace game
