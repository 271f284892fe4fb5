#pragma once

#include "core/Game.h"
#include "engine/objects/Component.h"

namespace game {

class ObjectCache;

// Base of components on objects that return themselves to the cache they came from.
class PoolItemComponent : public Component {
public:
    ObjectCache* pool = nullptr;  // set by the cache, which outlives its objects
};

}  // namespace game
