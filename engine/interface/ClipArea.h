#pragma once

#include "engine/objects/Component.h"

namespace engine {

// Hides what lies outside of its object's rectangle, of everything below the object.
class ClipArea : public Component {};

}  // namespace engine
