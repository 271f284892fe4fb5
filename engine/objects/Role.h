#pragma once

#include <type_traits>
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
    if (!type->second) return nullptr;
    if constexpr (std::is_base_of_v<Component, Role>) {
        return static_cast<Role*>(&component);
    } else {
        return dynamic_cast<Role*>(&component);
    }
}

}  // namespace engine
