#pragma once

#include <memory>
#include <string>

#include "engine/objects/Object.h"

namespace engine {

// Builds trees of objects outside of any scene: no handler runs until the finished tree is placed in one.
class TreeBuilder {
public:
    static std::unique_ptr<Object> New(std::string name);
    static Object& NewBelow(Object& parent, std::string name);
    static Object& Place(std::unique_ptr<Object> tree, Object& parent);
    // What is placed in a scene root has no Parent(). Lifecycle::Refresh activates it.
    static void MakeSceneRoot(Object& object);
};

}  // namespace engine
