#pragma once

#include <unordered_map>

#include "engine/objects/Component.h"

namespace engine {

// What a component also is: an Arranged, a Lens … Most are not, and a dynamic_cast takes longest to find that out. Here
// each type is asked only once. For what looks at all components in every frame.
template <class Role>
Role* As(Component& component) {
    static std::unordered_map<const TypeInfo*, bool> known;
    const auto [type, isNew] = known.try_emplace(&component.Type());
    if (isNew) type->second = dynamic_cast<Role*>(&component) != nullptr;
    return type->second ? dynamic_cast<Role*>(&component) : nullptr;
}

}  // namespace engine
