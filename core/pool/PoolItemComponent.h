#pragma once

#include "core/pool/ObjectCache.h"
#include "engine/objects/Component.h"

namespace game {

// Base of components on objects that return themselves to the cache they came from.
class PoolItemComponent : public Component {
public:
    Ref<ObjectCache> pool;  // set by the cache; absent once that is gone
};

}  // namespace game
